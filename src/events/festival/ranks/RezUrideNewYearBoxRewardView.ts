import { performWithDelay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { BaseUI } from '#framework/ui/BaseUI';
import { IPopUp } from '#framework/ui/VXPopUpManager';
import { ITarvel } from '#network/ITarvel';

const BURST_SECONDS = 0.8;

/** Shows the ranking event's gift box bursting open, and its contents. When the view closes, the ranking opens. */
export class RezUrideNewYearBoxRewardView extends BaseUI {
  static override readonly className: string = 'RezUrideNewYearBoxRewardView';

  boxSpin!: Skeleton;
  rewardPanel!: Node;

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.playAudioEffect('newyear_box');
    this.boxSpin.play('baozha');
    const { skinViews } = ITarvel.getCurPlayer()?.festivalProfile.newYearState ?? {};
    if (skinViews) IPopUp.getCurPopUpManager()?.preloadPopUp(skinViews.ranks);
    const { rewardPanel } = this;
    rewardPanel.active = false;
    performWithDelay(this.node, BURST_SECONDS, () => {
      rewardPanel.active = true;
      rewardPanel.scale = 0.001;
      runAction(rewardPanel, scaleTo(0.5, 1, 1, backOut));
    });
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    super.closeUI(isSoundOn);
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const { isOpen, skinViews } = player.festivalProfile.newYearState;
    this.gameCore.userMng?.getUserInfo(player.userId);
    if (isOpen && skinViews) this.gameCore.uiMng.openUI(skinViews.ranks);
  }
}
