import { CURRENCY_KIND } from '#core/GameCore';
import { ask } from '#core/ask';
import { hasNoStore } from '#core/money/packs';
import { ITarvel } from '#network/ITarvel';
import { VideoPopUp } from './VideoPopUp';

/** Coins for a video. In the lobby it is the button for videos there that shows them. */
export class AdFreeChipsPopUp extends VideoPopUp {
  static override readonly className: string = 'AdFreeChipsPopUp';

  override onVideoSeen() {
    const { gameMng, uiMng, userMng } = ITarvel.gameCore!;
    const profile = ITarvel.getCurPlayer()?.trProfile;
    if (profile) profile.advNum--;
    if (this.isDestroyed) return userMng?.requestAdvChips();
    gameMng.balances.expect('advchips', this);
    ask(this.video.button, 'advchips', hasNoStore(this.gameCore) ? { i: 1 } : null, {
      onAnswer: ({ add_chips: change, final_chips: final }) => {
        if (!uiMng.isInLobby) gameMng.playChipsFly({ final, change }, CURRENCY_KIND.COINS, this.centre);
        this.closeUI();
      },
    });
  }
}
