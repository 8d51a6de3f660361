import type { Label } from '#engine/label';
import type { Money } from '#framework/pieces/money';
import { GameUtils } from '#framework/util/GameUtils';
import type { UserInfo } from '#model/TarvelProfile';
import { UserToast } from './UserToast';

/** Tells the player that a friend has come online. */
export class FriendOnline extends UserToast {
  static override readonly className: string = 'FriendOnline';

  chipsLabel!: Money;
  levelLabel!: Label;

  override initWithData(userInfo: UserInfo) {
    super.initWithData(userInfo);
    const { nChips = 0, nLevel = 1 } = this.user ?? {};
    this.chipsLabel.amount = nChips;
    this.levelLabel.string = `Level ${GameUtils.formatNumberWithRules(nLevel)}`;
    this.closeAfterDelay(false);
  }
}
