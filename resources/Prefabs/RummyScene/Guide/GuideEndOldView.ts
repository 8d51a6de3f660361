import { prefab } from '#engine/prefab';
import { button, closeButton } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { GuideEndView } from '#game/tutorial/GuideEndView';
import { guideEnd } from './guideEnd';

export const pictures = ['table', 'guide'];

export default prefab(
  GuideEndView,
  (view) =>
    (view.popupBg = guideEnd(
      text("Well done! You finished the tutorial.\nIt's time to start by yourself!", 'heading', {
        x: 84,
        y: 46,
        maxWidth: 480,
        lines: 2,
      }).node,
      button('green', 'QUICK START', { x: 84, y: -38, size: 'large', width: 300 }, () =>
        view.onOldStartBtnClk(),
      ),
      closeButton({ x: 339, y: 84 }, () => view.onCloseBtnClk()),
    )),
);
