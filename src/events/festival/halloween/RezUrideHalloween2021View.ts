import { call, delay, performWithDelay, runAction, stopActions } from '#engine/actions';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { CollectState, CollectTask } from '#model/events/CollectState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import { GiftsView } from '../GiftsView';
import type { Bottle } from './Bottle';
import {
  findNextPour,
  parseSeenCandies,
  distributeCandies,
  formatSeenCandies,
  type Filling,
} from './bottles';

/** Id of the gin effect in the table design from the first bottle. */
const SUIT_GIN_EFFECT = 6;

// Delays in seconds while candies are poured: until the bottle is open, until the candies thrown by the witch reach it,
// until the counters change, and until the next bottle follows.
const BOTTLE_OPEN_SECONDS = 1;
const LADLE_SECONDS = 1.5;
const COUNT_DELAY = 1;
const REFRESH_DELAY = 1.5;

/**
 * The main view of the Halloween event. The player wins candies in games, and a witch pours them into three bottles.
 * Each full bottle can be opened.
 */
export class RezUrideHalloween2021View extends GiftsView {
  static override readonly className: string = 'RezUrideHalloween2021View';

  protected override readonly viewOptions = { stateCommand: 'halloweenActivity', music: null } as const;
  protected override readonly claimCommand = 'claimHalloweenActivity';

  bottles: readonly Bottle[] = [];
  witch!: Skeleton;
  purse!: Node;
  candyLabel!: Label;
  completeTip!: Node;
  /** The candies currently displayed in each bottle. */
  #fillings: readonly Filling[] = [];
  #nextGift: CollectTask | null = null;
  #isPouring = false;

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.halloweenState;

  get #seenCandiesKey() {
    return LocalStorage.keys.HALLOWEEN_CANDY_IN_BOTTLE + (ITarvel.getCurPlayer()?.strTRID ?? '');
  }

  protected override showEvent(event: CollectState) {
    this.#stopPouring();
    const seenCandies = parseSeenCandies(LocalStorage.getLocalData(this.#seenCandiesKey));
    const { bottles, candiesLeft } = distributeCandies(event.gifts, seenCandies, event.candy);
    this.#fillings = bottles;
    this.#nextGift = event.next ?? null;
    this.completeTip.active = !this.#nextGift;
    bottles.forEach((_, index) => this.#showBottle(index));
    this.#showCandiesLeft(candiesLeft);
    this.presentRewards();
    if (!this.isOpeningGift) this.#pourCandies(candiesLeft);
  }

  #showBottle(index: number) {
    const gift = this.event?.gifts[index];
    const filling = this.#fillings[index]!;
    const isNext = gift !== undefined && gift === this.#nextGift;
    const isReady = isNext && filling.candyCount >= filling.capacity;
    const bottle = this.bottles[index]!;
    bottle.showFilling(filling, isNext);
    bottle.sign.show(gift, { owned: filling.candyCount, isReady });
    if (!isNext) return;
    this.claimBtn.node.active = isReady;
    this.claimBtn.node.x = bottle.node.x;
  }

  #showCandiesLeft(candiesLeft: number) {
    this.purse.active = candiesLeft > 0;
    this.candyLabel.string = String(candiesLeft);
  }

  /** Calls `callback` after a delay, unless the event's state is displayed again first. */
  #callAfter(seconds: number, callback: () => void) {
    performWithDelay(this.witch.node, seconds, callback);
  }

  #stopPouring() {
    this.#isPouring = false;
    stopActions(this.witch.node);
    this.witch.play('daiji', true);
  }

  /** Pours candies into the next bottle that is not full. The refresh at the end moves on to the bottle after that. */
  #pourCandies(candiesLeft: number) {
    const nextPour = this.#nextGift && findNextPour(this.#fillings, candiesLeft);
    if (!nextPour) return this.#saveSeenCandies();
    const { index, candies } = nextPour;
    const bottle = this.bottles[index]!;
    const oldFilling = this.#fillings[index]!;
    const newFilling = { ...oldFilling, candyCount: oldFilling.candyCount + candies };
    this.#isPouring = true;
    // The player cannot open a bottle while candies are being poured.
    this.claimBtn.node.active = false;

    const isClosed = oldFilling.candyCount === 0 && index > 0;
    if (isClosed)
      this.#callAfter(0.1, () => {
        bottle.open();
        this.#playSound('bottle_open');
      });
    runAction(
      this.witch.node,
      delay(isClosed ? 0.1 + BOTTLE_OPEN_SECONDS : 0.1),
      call(() => {
        this.witch.play('zhongj_x');
        this.witch.queue('daiji', true);
      }),
      delay(LADLE_SECONDS),
      call(() => {
        bottle.addCandyLayers(oldFilling, newFilling);
        this.#playSound('bottle_open');
        this.#callAfter(0.2, () => this.#playSound('candy_add'));
        this.#callAfter(1.3, () => this.#playSound('bottle_close'));
      }),
      delay(COUNT_DELAY),
      call(() => {
        this.#fillings = this.#fillings.with(index, newFilling);
        bottle.sign.show(this.event?.gifts[index], { owned: newFilling.candyCount, isReady: false });
        this.#showCandiesLeft(candiesLeft - candies);
      }),
      delay(REFRESH_DELAY),
      call(() => {
        this.#saveSeenCandies();
        this.refresh();
      }),
    );
  }

  #saveSeenCandies() {
    LocalStorage.saveLocalData(this.#seenCandiesKey, formatSeenCandies(this.#fillings));
  }

  #playSound(sound: 'bottle_open' | 'bottle_close' | 'candy_add' | 'witch_begin' | 'witch_magic') {
    this.gameCore.gameMng.playAudioEffect(sound);
  }

  onClaimBtnClk() {
    const gift = this.#nextGift;
    if (!gift || this.#isPouring) return;
    const bottle = this.bottles[this.event!.gifts.indexOf(gift)]!;
    this.claimGift(gift, () => {
      this.claimBtn.node.active = false;
      this.witch.play(bottle.animations.witch);
      this.witch.queue('daiji', true);
      this.#playSound('witch_begin');
      this.#callAfter(1.5, () => bottle.playOpening());
      this.#callAfter(2.1, () => this.#playSound('witch_magic'));
      this.#callAfter(3, () => this.presentRewards());
    });
  }

  protected override openRewardView(gift: CollectTask) {
    if (gift.giftId !== this.event?.gifts[0]?.giftId) return null;
    const profile = this.openGinEffect(SUIT_GIN_EFFECT);
    this.closeUI();
    return profile;
  }
}
