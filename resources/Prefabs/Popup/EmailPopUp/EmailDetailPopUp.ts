import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { inLine } from '#framework/pieces/inLine';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { EmailDetailPopUp } from '#older/mail/EmailBoxPopUp';

export default prefab(EmailDetailPopUp, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 560,
    height: 420,
    title: text('Message details', 'title'),
    content: [
      (view.titleLabel = text('', 'heading', { y: 88, room: 480 })),
      (view.messageLabel = text('', 'foreign', { y: 20, wrap: 470 })),
      (view.rewardPanel = inLine(
        { y: -76 },
        picture('icon/coin', { width: 44, height: 44 }),
        (view.coinsLabel = text('', 'heading', { ink: 'amount' })),
      )),
    ],
    buttons: [(view.button = button('green', 'OK', {}, () => view.onButtonClk()))],
    onClose: () => view.closeUI(),
  })),
]);
