import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { sign } from '#game/popups/message';
import { EmailRewardPopUp } from '#older/mail/EmailBoxPopUp';

export default prefab(EmailRewardPopUp, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 520,
    height: 300,
    title: text('CONGRATULATIONS', 'title'),
    content: [sign('icon/coin'), (view.coinsLabel = text('', 'bigNumber', { x: 60 }))],
    buttons: [button('green', 'OK', {}, () => view.closeUI())],
  })),
]);
