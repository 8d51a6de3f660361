import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { richText } from '#framework/pieces/richText';
import { GuideTipPopup } from '#game/popups/GuideTipPopup';

export const pictures = ['table'];

export default prefab(
  GuideTipPopup,
  (view) =>
    (view.popupBg = picture(
      'kit/speech',
      { y: 265, width: 660, height: 88 },
      picture('face/robot', { x: -280, y: 4, width: 84, height: 84 }),
      (view.lblDesc = richText({ x: 40, wrap: 530 })),
    ).node),
);
