import { VXObject } from '#framework/VXObject';
import type { TarvelPlayer } from './TarvelPlayer';

/** A record that belongs to the player and acts for him. */
export class PlayerRecord extends VXObject {
  constructor(protected readonly player: TarvelPlayer) {
    super();
  }

  protected get gameCore() {
    return this.player.gameCore;
  }
}
