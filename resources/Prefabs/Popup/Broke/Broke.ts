import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { sign } from '#game/popups/message';
import { Broke } from '#progression/freeCoins/Broke';

export default prefab(Broke, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 360,
    title: text('BROKE?', 'title'),
    content: [
      sign('icon/coin'),
      (view.prizeLabel = text('', 'bigNumber', { x: -100, y: 36, align: 'left' })),
      (view.contentLabel = text('', 'body', { x: -100, y: -28, wrap: 336, align: 'left' })),
    ],
    buttons: [(view.claimBtn = button('gold', 'CLAIM', {}, () => view.onCloseBtnClk()))],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
