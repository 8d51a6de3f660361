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
import { findPour, readBottles, share, writeBottles, type Filling } from './bottles';

/** Id of the gin effect in the table design from the first bottle. */
const SUIT_EFFECT = 6;

// Delays in seconds while candies are poured: until the bottle is open, until the candies that the witch throws reach
// it, until the counters change, and until the next bottle follows.
const OPENING = 1;
const LADLE = 1.5;
const COUNTED = 1;
const SETTLED = 1.5;

/**
 * The main view of the Halloween event. The player wins candies in games, and a witch pours them into three bottles.
 * Each full bottle can be opened.
 */
export class RezUrideHalloween2021View extends GiftsView {
  static override readonly className: string = 'RezUrideHalloween2021View';

  protected override readonly traits = { profile: 'halloweenActivity', music: null } as const;
  protected override readonly claimCommand = 'claimHalloweenActivity';

  bottles: readonly Bottle[] = [];
  witch!: Skeleton;
  purse!: Node;
  candyLabel!: Label;
  completeTip!: Node;
  /** The candies in each bottle, as currently displayed. */
  #fillings: readonly Filling[] = [];
  #next: CollectTask | null = null;
  #isPouring = false;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.halloweenState;

  get #kept() {
    return LocalStorage.keys.HALLOWEEN_CANDY_IN_BOTTLE + (ITarvel.getCurPlayer()?.strTRID ?? '');
  }

  protected override draw(event: CollectState) {
    this.#stopPouring();
    const seen = readBottles(LocalStorage.getLocalData(this.#kept));
    const { bottles, left } = share(event.gifts, seen, event.candy);
    this.#fillings = bottles;
    this.#next = event.next ?? null;
    this.completeTip.active = !this.#next;
    bottles.forEach((_, index) => this.#drawBottle(index));
    this.#count(left);
    this.present();
    if (!this.isOpening) this.#pour(left);
  }

  #drawBottle(index: number) {
    const gift = this.event?.gifts[index];
    const filling = this.#fillings[index]!;
    const isNext = gift !== undefined && gift === this.#next;
    const isReady = isNext && filling.now >= filling.need;
    const bottle = this.bottles[index]!;
    bottle.stand(filling, isNext);
    bottle.sign.show(gift, { has: filling.now, isReady });
    if (!isNext) return;
    this.claimBtn.node.active = isReady;
    this.claimBtn.node.x = bottle.node.x;
  }

  #count(left: number) {
    this.purse.active = left > 0;
    this.candyLabel.string = String(left);
  }

  /** Calls `then` after a delay, unless the view displays a new state of the event before. */
  #after(seconds: number, then: () => void) {
    performWithDelay(this.witch.node, seconds, then);
  }

  #stopPouring() {
    this.#isPouring = false;
    stopActions(this.witch.node);
    this.witch.play('daiji', true);
  }

  /** Pours candies into one bottle. The refresh at the end continues with the next bottle. */
  #pour(left: number) {
    const pour = this.#next && findPour(this.#fillings, left);
    if (!pour) return this.#keep();
    const { index, candies } = pour;
    const bottle = this.bottles[index]!;
    const from = this.#fillings[index]!;
    const to = { ...from, now: from.now + candies };
    this.#isPouring = true;
    // The player cannot open a bottle while candies are poured.
    this.claimBtn.node.active = false;

    const isClosed = from.now === 0 && index > 0;
    if (isClosed)
      this.#after(0.1, () => {
        bottle.open();
        this.#play('bottle_open');
      });
    runAction(
      this.witch.node,
      delay(isClosed ? 0.1 + OPENING : 0.1),
      call(() => {
        this.witch.play('zhongj_x');
        this.witch.queue('daiji', true);
      }),
      delay(LADLE),
      call(() => {
        bottle.fill(from, to);
        this.#play('bottle_open');
        this.#after(0.2, () => this.#play('candy_add'));
        this.#after(1.3, () => this.#play('bottle_close'));
      }),
      delay(COUNTED),
      call(() => {
        this.#fillings = this.#fillings.with(index, to);
        bottle.sign.show(this.event?.gifts[index], { has: to.now, isReady: false });
        this.#count(left - candies);
      }),
      delay(SETTLED),
      call(() => {
        this.#keep();
        this.refresh();
      }),
    );
  }

  #keep() {
    LocalStorage.saveLocalData(this.#kept, writeBottles(this.#fillings));
  }

  #play(sound: 'bottle_open' | 'bottle_close' | 'candy_add' | 'witch_begin' | 'witch_magic') {
    this.gameCore.gameMng.playAudioEffect(sound);
  }

  onClaimBtnClk() {
    const gift = this.#next;
    if (!gift || this.#isPouring) return;
    const bottle = this.bottles[this.event!.gifts.indexOf(gift)]!;
    this.claim(gift, () => {
      this.claimBtn.node.active = false;
      this.witch.play(bottle.motions.witch);
      this.witch.queue('daiji', true);
      this.#play('witch_begin');
      this.#after(1.5, () => bottle.pop());
      this.#after(2.1, () => this.#play('witch_magic'));
      this.#after(3, () => this.present());
    });
  }

  protected override leadOn(gift: CollectTask) {
    if (gift.giftId !== this.event?.gifts[0]?.giftId) return null;
    const profile = this.openSuit(SUIT_EFFECT);
    this.closeUI();
    return profile;
  }
}
