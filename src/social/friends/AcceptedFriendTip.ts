import type { UserInfo } from '#model/TarvelProfile';
import { UserToast } from './UserToast';

/** Two have become friends. */
export class AcceptedFriendTip extends UserToast {
  static override readonly className: string = 'AcceptedFriendTip';

  override initWithData(info: UserInfo) {
    super.initWithData(info);
    this.closeSoon(true);
  }
}
