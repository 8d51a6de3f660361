import { isDeepStrictEqual } from 'node:util';
import { GameData } from '#data/GameData';
import { addBonus } from '#data/addBonus';
import type { PurchaseCommand } from '#rules/features/purchaseCommands';
import type { Letter } from '../players/letters';
import type { Player, Traits } from '../players/types';
import type { User } from '../network/types';
import type { ServerContext } from './ServerFeature';
import { getVipBenefits } from './vip';

/** What a player gets and pays in one transaction. Negative amounts are charged. */
export interface Goods {
  readonly coins?: number;
  readonly diamonds?: number;
  /** Other changes to the player, such as more time with a feature or the next step of an offer. */
  readonly traits?: Partial<Traits>;
  /** Explains to the player why these goods replace the purchased item. */
  readonly letter?: Pick<Letter, 'title' | 'text'>;
}

/** An item that is sold for real money. */
export interface ShopItem {
  /** VIP points for the purchase, about one per dollar. */
  readonly vipPoints: number;
  /** Whether the player can buy the item now. An item without this function is always on sale. */
  isOnSale?(player: Player): boolean;
  /**
   * Returns the goods for a payment. `player` is the player's record before the delivery. The item may no longer be on
   * sale at this point: payments can arrive late, and some stores charge without asking the server.
   */
  getGoods(player: Player, context: ServerContext): Goods;
  /**
   * Sends further messages once the buyer has received the new balance. Some special offers send their id in a message
   * that has the same name as the purchase request, `command`.
   */
  notifyBuyer?(user: User, player: Player, command: PurchaseCommand): void;
}

/**
 * Items, keyed by the last part of their product id, such as "600000coins" or "piggybank". This part is the same in all
 * stores.
 */
export type ShopItems = Readonly<Record<string, ShopItem>>;

/** Removes the maker's domain and the store, such as "com.example.android.", from the start of a product id. */
export const getItemName = (product: string) => product.split('.').slice(3).join('.');

/** Coin and diamond packs sold on the store page. */
export const storePacks: ShopItems = Object.fromEntries(
  GameData.facebookSkuDetails.map(({ id, count, vip = 0 }) => {
    const amount = Number(count);
    const getGoods = id.includes('diamonds')
      ? () => ({ diamonds: amount })
      : (player: Player) => ({ coins: addBonus(amount, getVipBenefits(player).buying) });
    return [getItemName(id), { vipPoints: vip, getGoods }];
  }),
);

const coinPacks = GameData.facebookSkuDetails.filter(({ id }) => id.endsWith('coins'));

/**
 * Compensates a player who has paid for something they already own. Returns as many coins as the store sells for that
 * price.
 */
function getReplacementCoins({ vipPoints }: ShopItem, player: Player): Goods {
  // Packs are sorted from largest to smallest. Larger packs contain more coins per dollar, so use the largest one that
  // costs no more than the payment.
  const { count: packCoins, vip: packVipPoints = 1 } =
    coinPacks.find(({ vip: packVipPoints = 1 }) => packVipPoints <= vipPoints) ?? coinPacks.at(-1)!;
  const coins = addBonus((Number(packCoins) / packVipPoints) * vipPoints, getVipBenefits(player).buying);
  const text = `You paid for something you already own, so we gave you ${coins.toLocaleString('en')} coins instead: as many as that price buys in the store.`;
  return { coins, letter: { title: 'Coins for your purchase', text } };
}

/** Returns the goods for a payment. If the item would change nothing for the player, they get coins instead. */
export function getPaidGoods(item: ShopItem, player: Player, context: ServerContext): Goods {
  const goods = item.getGoods(player, context);
  const hasEffect =
    goods.coins || goods.diamonds || !isDeepStrictEqual({ ...player, ...goods.traits }, player);
  return hasEffect ? goods : getReplacementCoins(item, player);
}

/** Items sold outside the store page. */
export const extraItems: ShopItems = {
  eventpack: { vipPoints: 20, getGoods: () => ({ coins: 6_000_000 }) },
  removeads: { vipPoints: 5, isOnSale: ({ noAds }) => !noAds, getGoods: () => ({ traits: { noAds: true } }) },
};
