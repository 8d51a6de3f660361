import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** The longest delays, in milliseconds, of a good, a fair and a poor connection. */
const DELAY_LIMITS = [300, 1500, 99_999];
/** Index of the symbol for a lost connection in `states`. */
const LOST_INDEX = 0;

/** Shows at the table how good the connection to the server is. */
export class NetworkState extends BaseComponent {
  static override readonly className: string = 'NetworkState';

  /** The symbols for a lost, a poor, a fair and a good connection. */
  states!: Node[];

  override initComplete() {
    const { uiMng } = this.gameCore;
    this.delayMilliseconds = ITarvel.delayMilliseconds;
    uiMng.addListener(Command.UI_CMD_NETWORK_DELAY_TIME, this, this.onNetworkDelayTime);
    // After the tutorial, a game against a real opponent may start at the same table.
    uiMng.addListener('RoomJoin', this, this.#updateVisibility);
    this.#updateVisibility();
    schedule(this, this.#updateLostSymbol, 1);
  }

  #updateVisibility() {
    this.node.active = !ITarvel.isOfflineMode();
  }

  set delayMilliseconds(delay: number) {
    this.#showQuality(
      this.isNetworkLost() ? LOST_INDEX : 3 - DELAY_LIMITS.findIndex((limit) => delay <= limit),
    );
  }

  onNetworkDelayTime(delay: number) {
    this.delayMilliseconds = delay;
  }

  isNetworkLost() {
    const { uiMng } = this.gameCore;
    return uiMng.isPopUpByUIKey(UIInfo.RECONNECTING) || uiMng.isPopUpByUIKey(UIInfo.CONNECTION_LOST);
  }

  /** Only shows whether the connection is lost. After a reconnect, the next heartbeat shows its quality. */
  #updateLostSymbol() {
    if (this.isNetworkLost()) this.#showQuality(LOST_INDEX);
    else this.states[LOST_INDEX]!.active = false;
  }

  #showQuality(quality: number) {
    this.states.forEach((state, index) => (state.active = index === quality));
  }
}
