import { FRIENDS_COINS } from '#data/gifts';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

export function sendCoins(friend: TarvelUser) {
  ITarvel.sendMsg('sendchip', { amount: FRIENDS_COINS, userId: Number(friend.strTRID) });
  friend.sendchip = true;
}
