import { sendRequest } from '#core/requests';
import { FRIEND_GIFT_COINS } from '#data/gifts';
import type { TarvelUser } from '#model/TarvelUser';

/** Sends coins to a friend, and returns whether the request was sent. */
export function sendCoins(friend: TarvelUser) {
  if (!sendRequest('sendchip', { amount: FRIEND_GIFT_COINS, userId: Number(friend.strTRID) })) return false;
  friend.sendchip = true;
  return true;
}
