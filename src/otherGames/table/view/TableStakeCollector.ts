import { performWithDelay } from '#engine/actions';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import { flyCoins } from './coins';
import { PLACES, POT } from './flights';

/** Seconds from the begin of a flight, which it ends with. */
const SOUND_AFTER = 0.5;

/** Boots and bets fly from the seats to the pot. */
export class TableStakeCollector extends BaseComponent {
  static override readonly className: string = 'TableStakeCollector';

  /** Hears of what has arrived, and how large the pot is with it. */
  onCollected: (pool: number) => void = () => {};
  /** Who waits for a seat's stake. One that follows before it has landed takes its place. */
  readonly #waiting = new Map<number, (seatId: number) => void>();

  get isStakeCollecting() {
    return this.node.children.length > 0;
  }

  collect(seatId: number, amount: number, pool: number, onLanded?: (seatId: number) => void) {
    if (onLanded) this.#waiting.set(seatId, onLanded);
    LogUtil.debug('TableStakeCollector', `Dealer Collect Stake Of Seat ${seatId}`);
    flyCoins(this.node, amount, PLACES[seatId]!, POT, () => {
      LogUtil.debug('TableStakeCollector', `Dealer Collect Stake Of Seat ${seatId} Finish!`);
      const hear = this.#waiting.get(seatId);
      this.#waiting.delete(seatId);
      hear?.(seatId);
      this.onCollected(pool);
    });
    performWithDelay(this.node, SOUND_AFTER, () => this.gameCore.gameMng.playAudioEffect('bet'));
  }
}
