import { make, type NodeProps } from '#engine/node';
import { RewardBox } from '#older/quests/RewardBox';
import { layoutRow } from '#framework/pieces/layoutRow';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

/** How many stars the hardest quests have. */
const MAX_STARS = 5;

/** Creates a reward's picture with its amounts. The stars above show how hard the quest is. */
export function rewardBox(props?: NodeProps): RewardBox {
  const box = make(RewardBox, props);
  box.picture = picture('pile/coins-3', { y: -4, width: 120, height: 70 });
  box.amountLabels = [0, 1].map(() => text('', 'name', { textColor: 'amount' }));
  box.stars = Array.from({ length: MAX_STARS }, () => picture('icon/star', { width: 22, height: 22 }).node);
  box.node.add(
    layoutRow({ y: 48, gap: 2 }, ...box.stars),
    box.picture,
    layoutRow({ y: -56, gap: 12 }, ...box.amountLabels),
  );
  return box;
}
