import { scenes } from '#engine/scenes';
import { GiftPrefabCache } from '#model/GiftPrefabCache';
import { sendRequest } from '../requests';
import type { GameCore } from '../GameCore';

/** Returns the price of a gift at the current table, or -1 if the table does not offer it. */
export const getPriceOfGift = (giftId: number) =>
  scenes.current?.getComponent(GiftPrefabCache)?.getPriceWithGiftID(giftId) ?? -1;

/**
 * Sends the same gift to all receivers, and returns whether the request was sent. The server charges `price` coins for
 * each receiver.
 */
export function sendGift(
  { gameMng }: GameCore,
  receiverIds: readonly number[],
  giftId: number,
  price: number,
) {
  return (
    gameMng.hasEnoughChips(price * receiverIds.length) &&
    sendRequest('sendgift', { accpet_id: receiverIds, gift_id: giftId })
  );
}
