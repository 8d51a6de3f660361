import type { Money } from '#framework/pieces/money';
import { BaseComponent } from '#framework/ui/RootComponent';
import { getCurrentRoom, getCurrentTable } from '../currentRecords';
import { flyCoins } from './coins';
import { SEAT_POSITIONS, POT_POSITION } from './flights';

/** Shows the pot and animates the prizes flying from the pot to the winners. */
export class TablePoolBar extends BaseComponent {
  static override readonly className: string = 'TablePoolBar';

  lblPool!: Money;
  #pool = 0;

  get curPool() {
    return this.#pool;
  }
  set curPool(pool) {
    this.#pool = pool;
    this.lblPool.countTo(pool);
  }

  override initComplete() {
    this.onRoundRefresh();
  }

  onRoundReady() {
    this.curPool = 0;
  }
  onRoundRefresh() {
    this.curPool = getCurrentRoom()?.profile.nPool ?? 0;
  }
  onStakeCollected(pool: number) {
    this.curPool = pool;
  }
  /** Shows the pot that the winners get. `pool` is the sum of all prizes. */
  onRoundAwards(pool: number) {
    this.curPool = pool;
  }

  sendAwardToSeat(seatId: number, amount: number) {
    this.curPool -= amount;
    flyCoins(this.node.parent!, amount, POT_POSITION, SEAT_POSITIONS[seatId]!, () =>
      getCurrentTable()?.contrller?.arrSeat[seatId]?.onUserUpdate(),
    );
  }
}
