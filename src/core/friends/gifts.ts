import { scenes } from '#engine/scenes';
import { GiftPrefabCache } from '#model/GiftPrefabCache';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from '../GameCore';

/** What a gift costs at this table; -1 for one that it does not have. */
export const getPriceOfGift = (giftId: number) =>
  scenes.current?.getComponent(GiftPrefabCache)?.getPriceWithGiftID(giftId) ?? -1;

/** The same gift for everybody named, at `price` each. The server takes the coins. */
export function sendGift({ gameMng }: GameCore, receivers: readonly number[], giftId: number, price: number) {
  if (gameMng.hasEnoughChips(price * receivers.length))
    ITarvel.sendMsg('sendgift', { accpet_id: receivers, gift_id: giftId });
}
