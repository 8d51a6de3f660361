import { REWARD } from '#data/rewards';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { GameUtils } from '#framework/util/GameUtils';
import { getRewardAmounts, formatDays, type OfferStep } from './stepRewards';

/** Minimum number of coins for each picture of a coin pile, smallest pile first. */
const PILE_MINIMUMS = [0, 10_000, 100_000, 600_000, 1_400_000, 5_000_000];

/** Nodes that show how many days a feature is unlocked for, keyed by the server's reward numbers. */
export type TimedParts = Readonly<Record<number, { readonly node: Node; readonly label: Label }>>;

export function showTimedRewards(timedParts: TimedParts, rewardAmounts: ReturnType<typeof getRewardAmounts>) {
  for (const [rewardKind, { node, label }] of Object.entries(timedParts)) {
    const days = rewardAmounts.get(Number(rewardKind)) ?? 0;
    node.active = days > 0;
    label.string = formatDays(days);
  }
}

/**
 * Shows the rewards for one step of an offer: a pile of coins or diamonds with its amount, and features that are
 * unlocked for a few days.
 */
export class RewardPanel extends Component {
  static override readonly className: string = 'RewardPanel';

  pile!: Picture;
  amountLabel!: Label;
  timedParts: TimedParts = {};

  show(step: OfferStep) {
    const rewardAmounts = getRewardAmounts(step);
    const diamonds = rewardAmounts.get(REWARD.DIAMONDS) ?? 0;
    const coins = rewardAmounts.get(REWARD.COINS) ?? 0;
    this.pile.frame = diamonds
      ? `pile/diamonds-${diamonds < 10 ? 2 : 3}`
      : `pile/coins-${PILE_MINIMUMS.findLastIndex((minimum) => coins >= minimum) + 1}`;
    this.amountLabel.string = GameUtils.formatNumberWithRules(diamonds || coins);
    showTimedRewards(this.timedParts, rewardAmounts);
  }
}
