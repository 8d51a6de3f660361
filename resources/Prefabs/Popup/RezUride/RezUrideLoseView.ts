import { prefab } from '#engine/prefab';
import { inLine } from '#framework/pieces/inLine';
import { money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { gameEnd } from '#game/result/gameEnd';
import { loserHeads } from '#game/result/loserHeads';
import { RezUrideLoseView } from '#game/result/RezUrideLoseView';

export const pictures = ['table', 'avatars', 'Backgrounds/lose@0.125x'];
export const skeletons = ['lose'];

export default prefab(RezUrideLoseView, (view) => {
  view.lost = money('coin', 0, { look: 'bigNumber', ink: 'plain' });
  const cost = inLine({ gap: 18 }, text('You Lost', 'heading'), view.lost);
  view.lostPlate = picture('kit/prize-lost', { y: -92, width: 420, height: 72 }, cost).node;
  view.consolation = text('', 'hint', { y: -108 });
  view.wordsPlate = picture('kit/prize-lost', { y: -108, width: 640, height: 72 }).node;
  const stage = gameEnd(view, 'lose', { heads: loserHeads(view), gain: view.lostPlate });
  // The few gains of a lost game stand below what consoles the player.
  view.gainRow.y = -180;
  return [...stage, view.wordsPlate, view.consolation];
});
