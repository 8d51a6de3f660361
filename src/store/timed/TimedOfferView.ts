import { CURRENCY_KIND } from '#core/GameCore';
import { unlockByVideo } from '#core/rewards/unlockByVideo';
import type { VideoOffer } from '#core/VideoOffer';
import { Command } from '#data/Command';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import { showBalance } from '../showBalance';

/** By the kind of item: what asks for it, and what tells that it is unlocked. */
const KINDS = {
  1: { command: 'privateexhange', unlocked: Command.UI_CMD_PRIVATE_UNLOCK },
  2: { command: 'autosortexhange', unlocked: Command.UI_CMD_AUTOSORT_UNLOCK },
  5: { command: 'showcardsexhange', unlocked: Command.UI_CMD_DISCARDREADER_UNLOCK },
} as const;

/** Sells days of something where the player meets its lock, for diamonds or for a video. */
export abstract class TimedOfferView extends BaseUI {
  static override readonly className: string = 'TimedOfferView';

  abstract readonly type: keyof typeof KINDS;
  video!: VideoOffer;
  /** In diamonds, which the table does not show. */
  balance!: Money;

  override initComplete() {
    super.initComplete();
    showBalance(this, this.balance, CURRENCY_KIND.GEMS);
    this.gameCore.uiMng.addListener(KINDS[this.type].unlocked, this, () => this.closeUI());
  }

  onVideoSeen() {
    unlockByVideo(this.video, KINDS[this.type].command);
  }
}
