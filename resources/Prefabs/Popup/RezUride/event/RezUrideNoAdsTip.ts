import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from '#game/popups/message';
import { NoAdsTipView } from '#store/NoAdsTipView';

export default prefab(NoAdsTipView, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: text('NO MORE ADS', 'title'),
    content: [
      sign('glyph/cards', 64),
      message('Play on without any breaks: buy once, and no ad comes between two games.'),
    ],
    buttons: [(view.button = button('green', '$4.99', {}, () => view.onBuyClk()))],
    onClose: () => view.closeUI(),
  })),
]);
