import { randomUUID } from 'node:crypto';
import { GameData } from '#data/GameData';
import { tell } from '../messages';
import type { Player, Players } from '../players/types';
import { answers, Refusal, type Area, type Caller } from './answers';

/** What each level of VIP takes, in points, and how many per cent more coins it brings. One dollar is one point. */
const VIP_LEVELS = [
  { point: 0, buying: 0 },
  { point: 30, buying: 5 },
  { point: 150, buying: 10 },
  { point: 500, buying: 15 },
  { point: 1500, buying: 20 },
  { point: 5000, buying: 25 },
  { point: 15_000, buying: 30 },
];

/** Paid for, and not handed out yet. */
export interface Payment {
  readonly payload: string;
  readonly product: string;
}

/** A purchase may stand open for long: its player has gone to fetch his card. */
const OPEN_AT_MOST = 20;

const levelOf = (points: number) => VIP_LEVELS.findLastIndex(({ point }) => points >= point);

/** What a product brings to somebody. */
function goodsOf(product: string, { vip }: Player) {
  const pack = GameData.facebookSkuDetails.find(({ id }) => id === product);
  if (!pack) return null;
  const count = Number(pack.count);
  const isCoins = !product.includes('diamonds');
  const coins = isCoins ? Math.floor((count * (100 + VIP_LEVELS[vip]!.buying)) / 100) : 0;
  return { coins, diamonds: isCoins ? 0 : count, points: pack.vip ?? 0 };
}

/**
 * A store says that somebody has paid under the payload that "buy" gave him. Answers false where no such purchase is
 * open, or nobody sells the product.
 */
export function notePayment(players: Players, { payload, product }: Payment) {
  const userId = Number(payload.split(':')[0]);
  if (!players.has(userId)) return false;
  const player = players.get(userId);
  const { openPurchases, payments } = player;
  if (!openPurchases.includes(payload) || !goodsOf(product, player)) return false;
  players.change(userId, {
    openPurchases: openPurchases.filter((open) => open !== payload),
    payments: [...payments, { payload, product }],
  });
  return true;
}

/** Goods, VIP points and the end of the payment in one booking; a payment that comes twice changes nothing. */
function handOut({ user, players, player: { userId } }: Caller, payment: Payment) {
  const player = players.get(userId);
  const goods = goodsOf(payment.product, player);
  if (!goods) return;
  const { coins, diamonds, points } = goods;
  const vipPoints = player.vipPoints + points;
  const vip = Math.max(player.vip, levelOf(vipPoints));
  players.ledger.book(`order ${payment.payload}`, [{ userId, coins, diamonds }], () =>
    players.change(userId, {
      vipPoints,
      vip,
      payments: player.payments.filter(({ payload }) => payload !== payment.payload),
    }),
  );
  const now = players.get(userId);
  user.setVariables({ cp: now.coins, dia: now.diamonds, vip: now.vip });
}

/** What is sold for money. */
export const purchases: Area = {
  /** Whoever paid and lost his line before anybody knew has it now. */
  login(caller) {
    for (const payment of caller.player.payments) handOut(caller, payment);
  },
  lists: {
    vipconfig: () => ({
      levels: VIP_LEVELS.map(({ point, buying }, level) => ({ level, paid: point, point, buying })),
    }),
  },
  answers: answers({
    buy({ players, player: { userId, openPurchases } }) {
      const payload = `${userId}:${randomUUID()}`;
      players.change(userId, { openPurchases: [...openPurchases, payload].slice(-OPEN_AT_MOST) });
      return { i: payload };
    },
    facebookBuy(caller, { orderId }) {
      const { players, player, user } = caller;
      const payment = player.payments.find(({ payload }) => payload === orderId);
      if (payment) handOut(caller, payment);
      else if (!players.ledger.has(`order ${orderId}`))
        throw new Refusal(2101, 'This purchase has not been paid.');
      tell(user, 'success', { stage: 'facebookBuy', mess: '' });
      return undefined;
    },
  }),
};
