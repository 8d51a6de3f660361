import type { Pack } from '#core/money/packs';
import { GameData } from '#data/GameData';
import type { Label } from '#engine/label';
import { BaseComponent } from '#framework/ui/RootComponent';

/** A pack of tokens. A label shows the pack's bonus in percent. */
export class RezUrideTokenStoreItem extends BaseComponent {
  static override readonly className: string = 'RezUrideTokenStoreItem';

  pack!: Pack;
  bonusLabel!: Label;

  override initComplete() {
    const { count, basicCount } = this.pack;
    const bonusPercent = Math.round((100 * Number(count)) / Number(basicCount)) - 100;
    this.bonusLabel.node.parent!.active = bonusPercent > 0;
    this.bonusLabel.string = `+${bonusPercent}%`;
  }

  onBuyBtnClk() {
    this.gameCore.gameMng.buyStoreItem(this.pack, GameData.PRE_BUY_P_STORE_LOBBY, this);
  }

  onBought() {
    this.gameCore.gameMng.balances.releaseGains(this, this.node.convertToScene());
  }
}
