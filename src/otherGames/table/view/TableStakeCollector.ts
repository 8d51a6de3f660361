import { performWithDelay } from '#engine/actions';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import { flyCoins } from './coins';
import { PLACES, POT } from './flights';

/** Delay of the sound in seconds. It plays when the coins arrive at the pot. */
const SOUND_AFTER = 0.5;

/** Lets boots (antes) and bets fly from the seats to the pot. */
export class TableStakeCollector extends BaseComponent {
  static override readonly className: string = 'TableStakeCollector';

  /** Called when a stake has arrived, with the new size of the pot. */
  onCollected: (pool: number) => void = () => {};
  /** Callbacks for stakes that are in flight, by seat. A new callback for the same seat replaces the old one. */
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
