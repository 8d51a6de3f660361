import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from '#game/popups/message';
import { RezUrideNewGameTip } from '#game/popups/RezUrideNewGameTip';

export default prefab(RezUrideNewGameTip, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: text('New Game?', 'title'),
    content: [
      sign('glyph/again', 64),
      message('Are you sure you want to start new game? The entry fee will not be refunded.'),
    ],
    buttons: [
      button('red', 'New Game', {}, () => view.onBtnNewGameClicked()),
      button('green', 'Back to Game', {}, () => view.onCloseBtnClk()),
    ],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
