import { VXObject } from '#framework/VXObject';
import type { TarvelPlayer } from './TarvelPlayer';

/** Base class for records that belong to the logged-in player. */
export class PlayerRecord extends VXObject {
  constructor(protected readonly player: TarvelPlayer) {
    super();
  }

  protected get gameCore() {
    return this.player.gameCore;
  }
}
