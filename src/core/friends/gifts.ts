import type { Component } from '#engine/component';
import type { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { scenes } from '#engine/scenes';
import { GiftPrefabCache } from '#model/GiftPrefabCache';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from '../GameCore';

/** What a gift costs at this table; -1 for one that it does not have. */
export const getPriceOfGift = (giftId: number) =>
  scenes.current?.getComponent(GiftPrefabCache)?.getPriceWithGiftID(giftId) ?? -1;

/** A gift to choose, as others call it. */
interface GiftItem extends Component {
  setGiftInfo(giftId: number, price: number): void;
  setClickCb(onClick: OnGift): void;
}

type OnGift = (item: GiftItem) => void;

/** A cell with a gift and its price, built from the layout that it is given. */
export function createGiftItem(giftId: number, build: Prefab, onClick: OnGift): Node {
  const node = build();
  const item = node.getComponentByName('GiftItem') as GiftItem;
  item.setGiftInfo(giftId, getPriceOfGift(giftId));
  item.setClickCb(onClick);
  return node;
}

/** The same gift for everybody named, at `price` each. The server takes the coins. */
export function sendGift({ gameMng }: GameCore, receivers: readonly number[], giftId: number, price: number) {
  if (gameMng.hasEnoughChips(price * receivers.length))
    ITarvel.sendMsg('sendgift', { accpet_id: receivers, gift_id: giftId });
}
