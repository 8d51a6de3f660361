import { UIInfo } from '#data/UIInfo';
import { delay, fadeIn, performWithDelay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { FULL_AMOUNT_LIMIT, formatDaysAsHours, toRewards } from './stepRewards';
import type { RezUrideGinasBoosterItem } from './RezUrideGinasBoosterItem';
import { StepsView } from './StepsView';

const DEFAULT_BONUS = 100;
/** Delay in seconds before the buttons start to pulsate. */
const PULSE_DELAY = 3;

/** Formats a percentage bonus as a multiplier: 150 becomes "x2.5". */
export const formatMultiplier = (bonusPercentage: number) => `x${(100 + bonusPercentage) / 100}`;

interface RankMark {
  readonly inactiveNode: Node;
  readonly activeNode: Node;
}

/** An offer of three coin packs. Each purchase raises the player's rank, so the other packs contain more coins. */
export class RezUrideGinasBoosterView extends StepsView {
  static override readonly className: string = 'RezUrideGinasBoosterView';

  protected override readonly entry = UIInfo.GINASBOOSTER_VIEW;
  protected override readonly requestCommand = 'getZaduPromotionAct';
  protected override readonly purchaseMessage = 'orderAddZaduPromotionPos';

  itemList: readonly RezUrideGinasBoosterItem[] = [];
  ranks: readonly RankMark[] = [];
  /** The woman who presents this offer. */
  womanSpine!: Skeleton;
  /**
   * The bonus that the view shows, in percent. After a purchase, it goes up only when the player has collected the
   * coins.
   */
  mult = DEFAULT_BONUS;
  #hasShownCards = false;

  get #offer() {
    return this.festival?.ginasBoosterState;
  }

  get #newBonusPercentage() {
    const offer = this.#offer;
    return offer?.bonusRates[offer.curRebatePos - 1] ?? DEFAULT_BONUS;
  }

  override initComplete() {
    super.initComplete();
    this.womanSpine.setTransitionTime('renwu_chuxian', 'renwu_daiji', 0.2);
    this.womanSpine.play('renwu_chuxian');
    this.womanSpine.queue('renwu_daiji', true);
    performWithDelay(this.node, PULSE_DELAY, () => this.resetButtonAnimation());
  }

  resetButtonAnimation() {
    for (const card of this.itemList) card.setCanClaim(card.canClaim);
  }

  /**
   * Updates all cards. Enabled buttons pulsate unless `isPulseDisabled` is true. By default, they are still when the
   * cards are first shown.
   */
  onEventProfile(isPulseDisabled = !this.#hasShownCards) {
    const offer = this.#offer;
    if (!offer) return;
    this.dateLabel.end = offer.finish;
    this.mult = this.#newBonusPercentage;
    this.itemList.forEach((card, slot) => {
      const step = offer.boxes[slot];
      card.node.active = step !== undefined;
      if (step) card.initItem(step);
    });
    this.#showRank();
    this.#updateCards(isPulseDisabled);
    this.#hasShownCards = true;
  }

  #showRank() {
    const rank = (this.#offer?.curRebatePos ?? 0) - 1;
    this.ranks.forEach(({ activeNode, inactiveNode }, index) => {
      activeNode.active = index === rank;
      inactiveNode.active = index !== rank;
    });
  }

  #updateCards(isPulseDisabled = false) {
    const boughtIds = this.#offer?.buyGoodIdList ?? [];
    for (const card of this.itemList) {
      card.setMult(this.mult, formatMultiplier(this.mult));
      card.setCanClaim(card.step !== null && !boughtIds.includes(card.step.id ?? 0), isPulseDisabled);
    }
  }

  /**
   * Shows the rewards of the bought pack. The last digit of `state` is the pack's id. The purchase may have started in
   * an earlier view of this offer.
   */
  protected override onBought(state: number) {
    const step = this.#offer?.boxes.find(({ id }) => id === state % 10);
    if (step)
      this.showPurchasedRewards(
        toRewards(step, {
          formatTime: formatDaysAsHours,
          fullAmountLimit: FULL_AMOUNT_LIMIT,
          bonusPercentage: this.mult,
        }),
      );
  }

  /** First shows the new rank, and then the higher coin amounts. */
  protected override onRewardsCollected() {
    const newBonusPercentage = this.#newBonusPercentage;
    if (newBonusPercentage === this.mult) {
      this.onEventProfile();
      return;
    }
    this.#showRank();
    const rankNode = this.ranks[(this.#offer?.curRebatePos ?? 0) - 1]?.activeNode;
    if (rankNode) {
      rankNode.opacity = 0;
      rankNode.setScale(1.6);
      runAction(rankNode, delay(0.2), fadeIn(0.3));
      runAction(rankNode, delay(0.2), scaleTo(0.3, 1, 1, backOut));
    }
    this.gameCore.gameMng.playAudioEffect('newyear_grade_up_2');
    for (const card of this.itemList) card.setCanClaim(false);
    performWithDelay(this.node, 0.7, () => this.itemList.forEach((card) => card.playRankUpAnimation()));
    performWithDelay(this.node, 0.9, () => {
      this.mult = newBonusPercentage;
      this.#updateCards();
    });
  }
}
