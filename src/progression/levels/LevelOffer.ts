import { GameData } from '#data/GameData';
import { REWARD } from '#data/rewards';
import { delay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import type { GoldPromotionBoxInfoMsg } from '#network/protocol/generated/messages';
import { priceOf } from '#store/steps/rewards';

const ALMOST_NOTHING = 0.001;

/** Days of something that makes the game easier. */
interface Item {
  readonly node: Node;
  readonly label: Label;
}

/** Coins and timed items, sold for half an hour after a new level. */
export class LevelOffer extends BaseComponent {
  static override readonly className: string = 'LevelOffer';

  coinsLabel!: Label;
  /** By the server's numbers of what can be in an offer. */
  items: Readonly<Record<number, Item>> = {};
  pointsLabel!: Label;
  button!: TextButton;
  onSold: (() => void) | null = null;

  #product = { id: '', price: '', count: '0', basicCount: '0' };

  show(offer: GoldPromotionBoxInfoMsg | null) {
    this.node.active = true;
    this.button.interactable = offer !== null;
    if (offer) this.#fill(offer);
    for (const { node } of [this.coinsLabel, this.pointsLabel, ...Object.values(this.items)]) {
      node.setScale(ALMOST_NOTHING);
      runAction(node, delay(0.5), scaleTo(0.35, 1, 1, backOut));
    }
  }

  #fill({ iapId, price, vipPoint, passReward }: GoldPromotionBoxInfoMsg) {
    const amounts = new Map(Object.values(passReward).map(({ key, value }) => [key, value ?? 0]));
    const coins = amounts.get(REWARD.COINS) ?? 0;
    const dollars = priceOf(price);
    this.#product = { id: iapId ?? '', price: dollars, count: String(coins), basicCount: String(coins) };
    this.coinsLabel.string = GameUtils.formatNumberWithRules(coins);
    this.button.label.string = dollars;
    this.pointsLabel.string = `+${vipPoint ?? 0} VIP POINTS`;
    for (const [key, { node, label }] of Object.entries(this.items)) {
      const days = amounts.get(Number(key)) ?? 0;
      node.active = days > 0;
      label.string = `${days}d`;
    }
  }

  onBtnBuyClicked() {
    this.gameCore.gameMng.buyStoreItem(this.#product, GameData.PRE_BUY_P_UNLOCK_SUIT, this);
  }

  onBought() {
    this.gameCore.gameMng.balances.release(this, this.coinsLabel.node.toScene());
    this.onSold?.();
  }
}
