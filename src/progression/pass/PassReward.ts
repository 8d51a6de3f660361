import { toPrize } from '#core/rewards/prizes';
import { REWARD } from '#data/rewards';
import { Button } from '#engine/button';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Portrait } from '#framework/pieces/portrait';
import { getRewardType, SEASON_ITEMS, type Reward } from '#rules/features/battlePass';

/** Whether the player can claim a battle pass reward, has already claimed it, or has no access to it. */
export interface RewardState {
  readonly isReached: boolean;
  readonly isClaimed: boolean;
  /** Whether the reward requires the VIP ticket and the player does not have it. */
  readonly isLocked: boolean;
}

const UNREACHED_COLOR = 0x9a88c4;
const CLAIMED_OPACITY = 110;
/** y position of the picture if there is text below it. */
const PICTURE_Y = 14;

/**
 * Converts a battle pass reward into a prize. The reward does not contain the id of a table design or avatar, so the id
 * is looked up in `SEASON_ITEMS`.
 */
export const toPassPrize = ({ t, txt }: Reward) =>
  toPrize(getRewardType(t), SEASON_ITEMS[getRewardType(t)] ?? null, txt)!;

/** A battle pass reward, drawn as a button. */
export class PassReward extends Button {
  static override readonly className: string = 'PassReward';

  background!: Picture;
  /** The button's background picture, except when the reward can be claimed. */
  defaultBackground = '';
  glow!: Node;
  content!: Node;
  rewardPicture!: Picture;
  portrait!: Portrait;
  label!: Label;
  claimedMark!: Node;
  lock!: Node;

  show(reward: Reward, { isReached, isClaimed, isLocked }: RewardState) {
    const { text, picture } = toPassPrize(reward);
    const isAvatar = getRewardType(reward.t) === REWARD.ICON;
    const canClaim = isReached && !isClaimed && !isLocked;
    const color = isReached ? 0xffffff : UNREACHED_COLOR;
    this.background.frame = canClaim ? 'kit/row-chosen' : this.defaultBackground;
    this.background.node.color = color;
    this.glow.active = canClaim;
    this.content.opacity = isClaimed ? CLAIMED_OPACITY : 255;
    this.rewardPicture.node.active = !isAvatar;
    this.portrait.node.active = isAvatar;
    if (isAvatar) this.portrait.avatar = picture;
    else this.rewardPicture.frame = picture;
    this.rewardPicture.node.color = color;
    this.rewardPicture.node.y = text ? PICTURE_Y : 0;
    this.label.string = text;
    this.claimedMark.active = isClaimed;
    this.lock.active = isLocked && !isClaimed;
  }
}
