import { headIcon } from '#core/faces/FacebookIcon';
import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { gameEnd } from '#game/result/gameEnd';
import { RezUrideWinView } from '#game/result/RezUrideWinView';

export const pictures = ['table', 'avatars', 'Backgrounds/win@0.125x'];
export const skeletons = ['win'];

export default prefab(RezUrideWinView, (view) =>
  gameEnd(view, 'win', {
    heads: [
      (view.portrait = headIcon({ size: 140 })),
      picture('icon/crown', { y: 96, width: 92, height: 92 }),
    ],
  }),
);
