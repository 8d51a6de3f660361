import { AppConfig, runtime } from '#data/Config';
import { GameData } from '#data/GameData';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { findPrice } from '#platform/pay/prices';

/** Browsers sell under the ids of Android. */
function getProductId() {
  const app = runtime.os === 'iOS' ? 'ios' : AppConfig.AMAZON ? 'amazon' : 'android';
  return `com.quolvar.${runtime.isInstantGame ? 'facebook' : app}.removeads`;
}

/** Whoever has just seen an ad can be rid of them. */
export class NoAdsTipView extends BaseUI {
  static override readonly className: string = 'NoAdsTipView';

  button!: TextButton;
  readonly #id = getProductId();

  override initComplete() {
    super.initComplete();
    const price = findPrice(this.#id)?.priceTxt;
    if (price) this.button.label.string = price;
  }

  onBuyClk() {
    const product = { id: this.#id, price: this.button.label.string, count: '0', basicCount: '0' };
    this.gameCore.gameMng.buyStoreItem(product, GameData.PRE_BUY_P_NO_ADS, this);
  }

  /** His record says it from now on. */
  onBought() {
    this.closeUI();
  }
}
