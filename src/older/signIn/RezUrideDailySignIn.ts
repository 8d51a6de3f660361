import type { BalanceChange } from '#core/GameCore';
import { showRewards } from '#core/rewards/showRewards';
import type { VideoOffer } from '#core/VideoOffer';
import { GameData } from '#data/GameData';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import type { TextButton } from '#framework/pieces/buttons';
import { ITarvel } from '#network/ITarvel';
import { getNextDayCoins, getSignInState } from './calendar';
import { DailySignIn } from './DailySignIn';
import { GameUtils } from '#framework/util/GameUtils';

/**
 * The newer version of the daily bonus. It adds coins for the player's level and friends, and a video doubles the
 * total.
 */
export class RezUrideDailySignIn extends DailySignIn {
  static override readonly className: string = 'RezUrideDailySignIn';

  levelLabel!: Label;
  vipIcon!: Picture;
  totalLabel!: Label;
  videoButton!: TextButton;
  video!: VideoOffer;
  #isDoubled = false;

  get #levelBonus() {
    return (ITarvel.getCurPlayer()?.nLevel ?? 1) * GameData.perLevelSignInBonus;
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.dataAnalysisMng.sendData('Popup_DailyBonus');
  }

  protected override get friendBonus() {
    return this.friendCount * GameData.perFriendSignInBonus;
  }

  protected override get totalCoins() {
    const coins =
      this.friendBonus + this.#levelBonus + getNextDayCoins(getSignInState(this.gameCore.userMng).streak);
    return this.#isDoubled ? 2 * coins : coins;
  }

  protected override showTotal() {
    this.vipIcon.frame = `vip-small/${ITarvel.getCurPlayer()?.vip ?? 0}`;
    this.levelLabel.string = `+ ${this.#levelBonus}`;
    this.totalLabel.string = GameUtils.formatNumber(this.totalCoins);
  }

  protected override get claimButtons() {
    return [this.claimButton, this.videoButton];
  }

  override onClaimClk() {
    this.gameCore.dataAnalysisMng.sendData('Claim_DailyBonus');
    super.onClaimClk();
  }

  onVideoClk() {
    this.gameCore.dataAnalysisMng.sendData('Ads_DoubleDailyBonus');
    this.video.play();
  }

  onVideoSeen() {
    this.#isDoubled = true;
    this.gameCore.dataAnalysisMng.sendData('AdsBonus_DoubleDailyBonus');
    this.refreshCalendar();
    super.onClaimClk();
  }

  protected override showGain(gain: BalanceChange) {
    if (this.#isDoubled)
      void showRewards(this.gameCore, [{ kind: 'coins', text: GameUtils.formatNumber(gain.change) }]);
    else super.showGain(gain);
  }
}
