import { performWithDelay } from '#engine/actions';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import { flyCoins } from './coins';
import { SEAT_POSITIONS, POT_POSITION } from './flights';

/** Delay of the sound in seconds, so it plays when the coins reach the pot. */
const SOUND_DELAY = 0.5;

/** Animates boots (antes) and bets flying from the seats to the pot. */
export class TableStakeCollector extends BaseComponent {
  static override readonly className: string = 'TableStakeCollector';

  /** Called when a stake has reached the pot, with the pot's new size. */
  onCollected: (pool: number) => void = () => {};
  /** Callbacks for stakes that are in flight, keyed by seat. A new callback for the same seat replaces the old one. */
  readonly #landingCallbacks = new Map<number, (seatId: number) => void>();

  get isStakeCollecting() {
    return this.node.children.length > 0;
  }

  collectStake(seatId: number, amount: number, pool: number, onLanded?: (seatId: number) => void) {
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
