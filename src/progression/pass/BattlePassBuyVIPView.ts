import { AppConfig, runtime } from '#data/Config';
import { GameData } from '#data/GameData';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { findPrice } from '#platform/pay/prices';

const PRICE = '$9.99';

function getProductId() {
  const inApps = AppConfig.AMAZON ? 'amazon' : runtime.os === 'iOS' ? 'ios' : 'android';
  return `com.quolvar.${runtime.isInstantGame ? 'facebook' : inApps}.vipticket`;
}

/** Sells the ticket that opens the season's second row of rewards. */
export class BattlePassBuyVIPView extends BaseUI {
  static override readonly className: string = 'BattlePassBuyVIPView';

  button!: TextButton;

  override initComplete() {
    super.initComplete();
    this.button.label.string = this.#price;
    this.gameCore.uiMng.addListener('passportbuy', this, () => this.closeUI());
  }

  get #price() {
    return findPrice(getProductId())?.priceTxt ?? PRICE;
  }

  onBuyTap() {
    const product = { id: getProductId(), price: this.#price, count: '', basicCount: '' };
    this.gameCore.gameMng.buyStoreItem(product, GameData.PRE_BUY_P_BATTLE_PASS, this);
  }
}
