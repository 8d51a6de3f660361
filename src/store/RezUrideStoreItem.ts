import type { Pack } from '#core/money/packs';
import { Command } from '#data/Command';
import { GameData } from '#data/GameData';
import type { Label } from '#engine/label';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

/** A card that sells a pack of coins, diamonds or tokens. The purchased amount flies from here to the balance bar. */
export class RezUrideStoreItem extends BaseComponent {
  static override readonly className: string = 'RezUrideStoreItem';

  pack!: Pack;
  /** Where the pack is sold: one of the `PRE_BUY_` constants in `GameData`, or null for the store itself. */
  purchasePlace: number | null = null;
  /** Called when the purchased amount starts flying to the balance bar. */
  onSold = () => {};
  button!: TextButton;
  /** Shows the bonus for the player's VIP level. Only coin packs have one. */
  bonusLabel: Label | null = null;

  override initComplete() {
    this.showVipBonus();
    this.gameCore.uiMng.addListener(Command.UI_CMD_VIP_CHANGE, this, this.showVipBonus);
  }

  showVipBonus() {
    if (!this.bonusLabel) return;
    const bonusPercentage = this.gameCore.gameMng.catalog.vipBenefits.buying ?? 0;
    this.bonusLabel.node.parent!.active = bonusPercentage > 0;
    this.bonusLabel.string = `+${bonusPercentage}%`;
  }

  onBuyBtnClk() {
    const { gameMng, uiMng, dataAnalysisMng } = this.gameCore;
    const { PRE_BUY_P_STORE_ROOM, PRE_BUY_P_STORE_LOBBY, PRE_BUY_P_CHIPS_NOT_ENOUGH } = GameData;
    const storePlace = ITarvel.isInRoom() ? PRE_BUY_P_STORE_ROOM : PRE_BUY_P_STORE_LOBBY;
    const purchasePlace = this.purchasePlace ?? storePlace;
    if (ITarvel.isTrainingMode()) gameMng.buyTokenItem(this.pack, purchasePlace, this);
    else gameMng.buyStoreItem(this.pack, purchasePlace, this);
    // If purchases are not available, the player only sees an alert, so there is nothing to report.
    if (!gameMng.hasPurchase()) return;
    const product = `Product_Id:${this.pack.id}`;
    if (purchasePlace !== PRE_BUY_P_CHIPS_NOT_ENOUGH) return dataAnalysisMng.sendData('Buy_Store', product);
    const coins = `Coins:${ITarvel.getCurPlayer()?.nChips ?? 0}`;
    if (uiMng.isInLobby) dataAnalysisMng.sendData('Buy_Coins_BuyCoins', coins, product);
    else dataAnalysisMng.sendGameData('Buy_Coins_BuyCoins', coins, product);
  }

  onBought() {
    this.gameCore.gameMng.balances.releaseGains(this, this.node.convertToScene(0, 10));
    this.onSold();
  }
}
