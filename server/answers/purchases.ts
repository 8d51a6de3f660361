import { randomUUID } from 'node:crypto';
import { tell } from '../messages';
import { showOwnInfo } from './account';
import { answers, Refusal, type Area, type House } from './answers';
import { extras, nameOf, packs, type Items } from './items';
import { levelOf } from './vip';

/** Paid for, and not handed out yet. */
export interface Payment {
  readonly payload: string;
  readonly product: string;
}

/** A purchase may stand open for long: its player has gone to fetch his card. */
const OPEN_AT_MOST = 20;

const itemOf = (items: Items, product: string) => {
  const name = nameOf(product);
  return Object.hasOwn(items, name) ? items[name]! : null;
};

/** Whoever has asked to buy pays under this. */
const ownerOf = (payload: string) => Number(payload.split(':')[0]);

/**
 * A store says that somebody has paid under the payload that "buy" gave him. Answers false where no such purchase is
 * open, or nobody sells the product.
 */
export function notePayment({ players, items }: Pick<House, 'players' | 'items'>, payment: Payment) {
  const { payload, product } = payment;
  const userId = ownerOf(payload);
  if (!players.has(userId)) return false;
  const player = players.get(userId);
  const { openPurchases, payments } = player;
  const item = itemOf(items, product);
  if (!openPurchases.includes(payload) || !item) return false;
  // What is sold once may have been paid for already, and not handed out yet.
  const isTaken = item.isOnSale && payments.some((paid) => paid.product === product);
  if (isTaken || item.isOnSale?.(player) === false) return false;
  players.change(userId, {
    openPurchases: openPurchases.filter((open) => open !== payload),
    payments: [...payments, payment],
  });
  return true;
}

/**
 * Goods, VIP points and the end of the payment in one booking; a payment that comes twice changes nothing. Whoever is
 * there hears of his new balances before anything that shows them.
 */
function handOut(house: House, userId: number, { payload, product }: Payment) {
  const { players, items, wire } = house;
  const player = players.get(userId);
  const item = itemOf(items, product);
  if (!item) return;
  const { coins, diamonds, traits } = item.bring(player, house);
  const vipPoints = player.vipPoints + item.points;
  const isNew = players.ledger.book(`order ${payload}`, [{ userId, coins, diamonds }], () =>
    players.change(userId, {
      ...traits,
      vipPoints,
      vip: Math.max(player.vip, levelOf(vipPoints)),
      payments: player.payments.filter((payment) => payment.payload !== payload),
    }),
  );
  const user = wire.users.get(String(userId));
  if (!isNew || !user) return;
  const now = players.get(userId);
  user.setVariables({ cp: now.coins, dia: now.diamonds, vip: now.vip });
  showOwnInfo(user, now);
  item.tell?.(user, now, 'facebookBuy');
}

/** What is sold for money. */
export const purchases: Area = {
  items: { ...packs, ...extras },
  /** Whoever paid and lost his line before anybody knew has it now. */
  login(caller) {
    const { userId, payments } = caller.player;
    for (const payment of payments) handOut(caller, userId, payment);
  },
  answers: answers({
    buy({ players, player: { userId, openPurchases } }) {
      const payload = `${userId}:${randomUUID()}`;
      players.change(userId, { openPurchases: [...openPurchases, payload].slice(-OPEN_AT_MOST) });
      return { i: payload };
    },
    facebookBuy(caller, { orderId }) {
      const { players, user } = caller;
      // Whoever brings it: it belongs to him who has asked to buy.
      const owner = ownerOf(orderId);
      const payments = players.has(owner) ? players.get(owner).payments : [];
      const payment = payments.find(({ payload }) => payload === orderId);
      if (payment) handOut(caller, owner, payment);
      else if (!players.ledger.has(`order ${orderId}`))
        throw new Refusal(2101, 'This purchase has not been paid.');
      tell(user, 'success', { stage: 'facebookBuy', mess: '' });
      return undefined;
    },
  }),
};
