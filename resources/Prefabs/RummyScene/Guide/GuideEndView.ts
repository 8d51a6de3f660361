import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { GuideEndView } from '#game/tutorial/GuideEndView';
import { guideEnd } from './guideEnd';

export const pictures = ['table', 'guide'];

export default prefab(
  GuideEndView,
  (view) =>
    (view.popupBg = guideEnd(
      text('Well done! You finished the tutorial.', 'heading', { x: 84, y: 50, maxWidth: 480 }).node,
      button('green', 'QUICK START', { x: 84, y: -28, size: 'large', width: 300 }, () =>
        view.onFindTableClk(),
      ),
    )),
);
