import { Component } from '#engine/component';
import { table } from '#data/TableUtil';
import { ITarvel } from '#network/ITarvel';

/**
 * Prices of the gifts that players can send at the table. Belongs to the root of the game scene. Games without a server
 * sell no gifts. Despite its name, the class does not store prefabs.
 */
export class GiftPrefabCache extends Component {
  static override readonly className: string = 'GiftPrefabCache';

  arrFactor: number[] = [];

  override onLoad() {
    ITarvel.addListener('giftprice', this, (_name, prices) => {
      if (!prices.cmd) this.arrFactor = table.createToArray(prices.is ?? {});
    });
    // An online game can begin at the tutorial's table, which requested no prices, so request them in each new room.
    ITarvel.addListener('RoomJoin', this, this.#requestPrices);
    this.#requestPrices();
  }

  #requestPrices() {
    if (!ITarvel.isOfflineMode()) ITarvel.sendMsg('giftprice');
  }

  /** Removes the listeners, which would otherwise keep the whole scene in memory. */
  override onDestroy() {
    ITarvel.removeListenerWithTarget(this);
  }

  /** Returns the price of a gift, or -1 if it is unknown. Gift ids start at 1. */
  getPriceWithGiftID(giftId: number) {
    return this.arrFactor[giftId - 1] ?? -1;
  }
}
