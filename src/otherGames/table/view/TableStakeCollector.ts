import { performWithDelay } from '#engine/actions';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import { flyCoins } from './coins';
import { SEAT_POSITIONS, POT_POSITION } from './flights';

/** Delay of the sound in seconds. It plays when the coins arrive at the pot. */
const SOUND_DELAY = 0.5;

/** Lets boots (antes) and bets fly from the seats to the pot. */
export class TableStakeCollector extends BaseComponent {
  static override readonly className: string = 'TableStakeCollector';

  /** Called when a stake has arrived, with the new size of the pot. */
  onCollected: (pool: number) => void = () => {};
  /** Callbacks for stakes that are in flight, by seat. A new callback for the same seat replaces the old one. */
  readonly #landingCallbacks = new Map<number, (seatId: number) => void>();

  get isStakeCollecting() {
    return this.node.children.length > 0;
  }

  collect(seatId: number, amount: number, pool: number, onLanded?: (seatId: number) => void) {
    if (onLanded) this.#landingCallbacks.set(seatId, onLanded);
    LogUtil.debug('TableStakeCollector', `Dealer Collect Stake Of Seat ${seatId}`);
    flyCoins(this.node, amount, SEAT_POSITIONS[seatId]!, POT_POSITION, () => {
      LogUtil.debug('TableStakeCollector', `Dealer Collect Stake Of Seat ${seatId} Finish!`);
      const onStakeLanded = this.#landingCallbacks.get(seatId);
      this.#landingCallbacks.delete(seatId);
      onStakeLanded?.(seatId);
      this.onCollected(pool);
    });
    performWithDelay(this.node, SOUND_DELAY, () => this.gameCore.gameMng.playAudioEffect('bet'));
  }
}
