import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** The longest delays, in milliseconds, of a good, a fair and a poor line. */
const LIMITS = [300, 1500, 99_999];
/** The first mark. */
const LOST = 0;

/** Tells at the table how good the line to the server is. */
export class NetworkState extends BaseComponent {
  static override readonly className: string = 'NetworkState';

  /** Lost, poor, fair and good. */
  states!: Node[];

  override initComplete() {
    const { uiMng } = this.gameCore;
    this.delayMilliseconds = ITarvel.delayMilliseconds;
    uiMng.addListener(Command.UI_CMD_NETWORK_DELAY_TIME, this, this.onNetworkDelayTime);
    // A lesson may end with a rival at this table.
    uiMng.addListener('RoomJoin', this, this.#show);
    this.#show();
    schedule(this, this.#watch, 1);
  }

  #show() {
    this.node.active = !ITarvel.isOfflineMode();
  }

  set delayMilliseconds(delay: number) {
    this.#mark(this.isNetworkLost() ? LOST : 3 - LIMITS.findIndex((limit) => delay <= limit));
  }

  onNetworkDelayTime(delay: number) {
    this.delayMilliseconds = delay;
  }

  isNetworkLost() {
    const { uiMng } = this.gameCore;
    return uiMng.isPopUpByUIKey(UIInfo.RECONNECTING) || uiMng.isPopUpByUIKey(UIInfo.CONNECTION_LOST);
  }

  /** How good a line is that has come back, the next heartbeat tells. */
  #watch() {
    if (this.isNetworkLost()) this.#mark(LOST);
    else this.states[LOST]!.active = false;
  }

  #mark(quality: number) {
    this.states.forEach((state, index) => (state.active = index === quality));
  }
}
