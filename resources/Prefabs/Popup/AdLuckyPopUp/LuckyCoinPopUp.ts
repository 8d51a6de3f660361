import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { sign } from '#game/popups/message';
import { LuckyCoinPopUp } from '#older/offers/ads';

export default prefab(LuckyCoinPopUp, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 320,
    title: text('LUCKY COINS', 'title'),
    content: [
      sign('icon/coin'),
      (view.amountLabel = text('', 'bigNumber', { x: -100, y: 20, align: 'left' })),
      text('They are yours.', 'body', { x: -100, y: -30, align: 'left' }),
    ],
    buttons: [button('gold', 'GET', {}, () => view.onGetClk())],
    onClose: () => view.closeUI(),
  })),
]);
