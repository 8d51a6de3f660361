import { prefab } from '#engine/prefab';
import { gameEnd } from '#game/result/gameEnd';
import { loserHeads } from '#game/result/loserHeads';
import { RezUrideLoseView } from '#game/result/RezUrideLoseView';

export const pictures = ['table', 'avatars', 'Backgrounds/lose@0.125x'];
export const skeletons = ['lose'];

export default prefab(RezUrideLoseView, (view) =>
  gameEnd(view, 'lose', {
    heads: loserHeads(view),
  }),
);
