import { UIInfo } from '#data/UIInfo';
import { delay, fadeIn, performWithDelay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { IN_FULL, inHours, toRewards } from './rewards';
import type { RezUrideGinasBoosterItem } from './RezUrideGinasBoosterItem';
import { StepsView } from './StepsView';

const USUAL = 100;
/** Seconds until the buttons beckon. */
const CALM = 3;

/** How many times its coins a pack brings at a rank: "x2.5". */
export const badgeOf = (mult: number) => `x${(100 + mult) / 100}`;

interface Rank {
  readonly off: Node;
  readonly on: Node;
}

/** Three packs of coins. Each that is bought raises the rank, and with it what the others bring. */
export class RezUrideGinasBoosterView extends StepsView {
  static override readonly className: string = 'RezUrideGinasBoosterView';

  protected override readonly entry = UIInfo.GINASBOOSTER_VIEW;
  protected override readonly request = 'getZaduPromotionAct';
  protected override readonly push = 'orderAddZaduPromotionPos';

  itemList: readonly RezUrideGinasBoosterItem[] = [];
  ranks: readonly Rank[] = [];
  /** Zadu herself. */
  womanSpine!: Skeleton;
  /** In force: what is bought brings so many per cent more. */
  mult = USUAL;
  #isLaidOut = false;

  get #offer() {
    return this.festival?.ginasBoosterState;
  }

  get #newMult() {
    const offer = this.#offer;
    return offer?.rateList[offer.curRebatePos - 1] ?? USUAL;
  }

  override initComplete() {
    super.initComplete();
    this.womanSpine.setMix('renwu_chuxian', 'renwu_daiji', 0.2);
    this.womanSpine.play('renwu_chuxian');
    this.womanSpine.queue('renwu_daiji', true);
    performWithDelay(this.node, CALM, () => this.resetButtonAnimation());
  }

  resetButtonAnimation() {
    for (const card of this.itemList) card.setCanClaim(card.canClaim);
  }

  /** The buttons stand still at first. */
  onEventProfile(isStill = !this.#isLaidOut) {
    const offer = this.#offer;
    if (!offer) return;
    this.dateLabel.end = offer.finish;
    this.mult = this.#newMult;
    this.itemList.forEach((card, slot) => {
      const step = offer.infoList[slot];
      card.node.active = step !== undefined;
      if (step) card.initItem(step);
    });
    this.#showRank();
    this.#fillCards(isStill);
    this.#isLaidOut = true;
  }

  #showRank() {
    const rank = (this.#offer?.curRebatePos ?? 0) - 1;
    this.ranks.forEach(({ on, off }, place) => {
      on.active = place === rank;
      off.active = place !== rank;
    });
  }

  #fillCards(isStill = false) {
    const bought = this.#offer?.buyGoodIdList ?? [];
    for (const card of this.itemList) {
      card.setMult(this.mult, badgeOf(this.mult));
      card.setCanClaim(card.step !== null && !bought.includes(card.step.id ?? 0), isStill);
    }
  }

  /** The number ends with that of the pack, which may have been tapped when the offer was open before. */
  protected override onBought(told: number) {
    const step = this.#offer?.infoList.find(({ id }) => id === told % 10);
    if (step) this.payOut(toRewards(step, { time: inHours, boundary: IN_FULL, bonus: this.mult }));
  }

  /** The rank rises, and the prizes after it. */
  protected override onPaidOut() {
    const next = this.#newMult;
    if (next === this.mult) {
      this.onEventProfile();
      return;
    }
    this.#showRank();
    const mark = this.ranks[(this.#offer?.curRebatePos ?? 0) - 1]?.on;
    if (mark) {
      mark.opacity = 0;
      mark.setScale(1.6);
      runAction(mark, delay(0.2), fadeIn(0.3));
      runAction(mark, delay(0.2), scaleTo(0.3, 1, 1, backOut));
    }
    this.gameCore.gameMng.playAudioEffect('newyear_grade_up_2');
    for (const card of this.itemList) card.setCanClaim(false);
    performWithDelay(this.node, 0.7, () => this.itemList.forEach((card) => card.showRankUp()));
    performWithDelay(this.node, 0.9, () => {
      this.mult = next;
      this.#fillCards();
    });
  }
}
