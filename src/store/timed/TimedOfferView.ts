import { CURRENCY_KIND } from '#core/GameCore';
import { timedItems, type TimedType } from '#core/rewards/timedItems';
import { unlockByVideo } from '#core/rewards/unlockByVideo';
import type { VideoOffer } from '#core/VideoOffer';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';

/** Sells days of something where the player meets its lock, for diamonds or for a video. */
export abstract class TimedOfferView extends BaseUI {
  static override readonly className: string = 'TimedOfferView';

  abstract readonly type: TimedType;
  video!: VideoOffer;
  /** In diamonds, which the table does not show. */
  balance!: Money;

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.balances.show(CURRENCY_KIND.GEMS, this.balance);
    this.gameCore.uiMng.addListener(timedItems[this.type].unlocked, this, () => this.closeUI());
  }

  onVideoSeen() {
    unlockByVideo(this.video, timedItems[this.type]);
  }
}
