import { headIcon } from '#core/faces/FacebookIcon';
import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { gameEnd } from '#game/result/gameEnd';
import { RezUrideLoseView } from '#game/result/RezUrideLoseView';

export const pictures = ['table', 'avatars', 'Backgrounds/lose@0.125x'];
export const skeletons = ['lose'];

export default prefab(RezUrideLoseView, (view) =>
  gameEnd(view, 'lose', {
    heads: [
      (view.rivalPortrait = headIcon({ disc: 'pink', x: -55, y: 8, size: 136 })),
      picture('icon/crown', { x: -55, y: 102, width: 84, height: 84 }),
      (view.portrait = headIcon({ ring: 'silver', x: 84, y: -10, size: 90 })),
    ],
  }),
);
