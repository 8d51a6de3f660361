import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

/** What friends can give each other once a day. */
const GIFT = 100;

export function sendCoins(friend: TarvelUser) {
  ITarvel.sendMsg('sendchip', { amount: GIFT, userId: Number(friend.strTRID) });
  friend.sendchip = true;
}
