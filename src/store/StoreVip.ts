import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** Shows the player's VIP level and its bonus for purchased coins. A tap opens the table with all VIP benefits. */
export class StoreVip extends BaseComponent {
  static override readonly className: string = 'StoreVip';

  badge!: Picture;
  bonusLabel!: Label;
  #isForCoins = true;

  override initComplete() {
    for (const event of [Command.UI_CMD_VIP_CHANGE, Command.UI_CMD_USER_INFO_GOTTEN])
      this.gameCore.uiMng.addListener(event, this, this.showVipLevel);
    this.showVipLevel();
  }

  /**
   * Index of the selected store page: 0 sells coins, 1 diamonds. This component is hidden on all other pages. It shows
   * the VIP bonus only for coins, because diamonds have none.
   */
  set pageIndex(pageIndex: number) {
    this.node.active = pageIndex <= 1;
    this.#isForCoins = pageIndex === 0;
    this.showVipLevel();
  }

  showVipLevel() {
    if (!this.hasGameCore) return;
    const bonusPercentage = this.gameCore.gameMng.catalog.vipBenefits.buying ?? 0;
    this.badge.frame = `vip-small/${ITarvel.getCurPlayer()?.trProfile.vip ?? 0}`;
    this.bonusLabel.node.active = this.#isForCoins && bonusPercentage > 0;
    this.bonusLabel.string = `Coins\n+${bonusPercentage}%`;
    this.node.width = this.bonusLabel.node.active ? this.bonusLabel.node.width + 92 : 68;
  }

  onVIPBtnClk() {
    this.gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_VIP_BENEFITS_VIEW);
  }
}
