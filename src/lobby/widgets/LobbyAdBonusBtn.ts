import { CURRENCY_KIND } from '#core/GameCore';
import { hasCoinVideo, restDuringVideos } from '#core/VideoOffer';
import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { UIInfo } from '#data/UIInfo';
import type { Button } from '#engine/button';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';
import type { Heard } from '#network/protocol/types';

/** A video for coins. */
export class LobbyAdBonusBtn extends BaseComponent {
  static override readonly className: string = 'LobbyAdBonusBtn';

  button!: Button;

  override initComplete() {
    const { uiMng } = this.gameCore;
    uiMng.addListener('advchips', this, this.onBonus);
    for (const news of ['advnum', Command.UI_CMD_INSTANTGAME_REWARDED_VIDEO_LOADED] as const)
      uiMng.addListener(news, this, this.updateActive);
    uiMng.addListener('ConnectionLost', this, this.updateActive);
    restDuringVideos(this, this.button);
    this.updateActive();
  }

  updateActive() {
    this.node.active = hasCoinVideo(this.gameCore);
    this.button.interactable = true;
  }

  onBtnAdBonusClicked() {
    const { userMng, gameMng } = this.gameCore;
    this.button.interactable = false;
    userMng?.showRewardedVideo((isEarned) => {
      if (this.isDestroyed) return;
      if (!isEarned) {
        this.updateActive();
        return;
      }
      const profile = ITarvel.getCurPlayer()?.trProfile;
      if (profile) profile.advNum--;
      gameMng.balances.expect('advchips', this);
      userMng.requestAdvChips();
    });
  }

  /** Refused, it only works again: why is told in one place for all. */
  onBonus(answer: Heard<'advchips'>) {
    this.updateActive();
    if (answer.cmd) return;
    const { uiMng, gameMng, userMng } = this.gameCore;
    const { add_chips: change, final_chips: final } = answer;
    if (!runtime.isBrowser) userMng?.requestAdvNum();
    const popup = uiMng.openUI(UIInfo.AD_BONUS_POPUP);
    popup?.setAdBonusAmount(change, final);
    const from = popup ? { x: 0, y: 0 } : this.node.toScene();
    gameMng.playChipsFly({ final, change }, CURRENCY_KIND.COINS, from);
  }
}
