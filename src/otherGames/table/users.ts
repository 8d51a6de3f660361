import { TarvelPlayer } from '#model/TarvelPlayer';
import { TarvelUser } from '#model/TarvelUser';
import type { TarvelRoler } from './TarvelRoler';

/** A user at a three-card table. `role` holds their seat, stakes and cards. */
export class TableUser extends TarvelUser {
  role: TarvelRoler | null = null;

  protected override get messageReceivers() {
    return [this.role, ...super.messageReceivers];
  }
}

/** The logged-in player at a three-card table. */
export class TablePlayer extends TarvelPlayer {
  role: TarvelRoler | null = null;

  protected override get messageReceivers() {
    return [this.role, ...super.messageReceivers];
  }
}
