import type { UserInfo } from '#model/TarvelProfile';
import { UserToast } from './UserToast';

/** Tells the player that another player is now their friend. */
export class AcceptedFriendTip extends UserToast {
  static override readonly className: string = 'AcceptedFriendTip';

  override initWithData(userInfo: UserInfo) {
    super.initWithData(userInfo);
    this.closeAfterDelay(true);
  }
}
