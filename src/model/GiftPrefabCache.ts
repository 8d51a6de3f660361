import { Component } from '#engine/component';
import { table } from '#data/TableUtil';
import { ITarvel } from '#network/ITarvel';

/**
 * On the game scene's root: what the table's gifts cost. Nobody sells any in a game without a server. It keeps prices
 * alone: the prefabs in its name are no part of it.
 */
export class GiftPrefabCache extends Component {
  static override readonly className: string = 'GiftPrefabCache';

  arrFactor: number[] = [];

  override onLoad() {
    ITarvel.addListener('giftprice', this, (_name, prices) => {
      if (!prices.cmd) this.arrFactor = table.createToArray(prices.is ?? {});
    });
    // A lesson may end with a rival at this table.
    ITarvel.addListener('RoomJoin', this, this.#ask);
    this.#ask();
  }

  #ask() {
    if (!ITarvel.isOfflineMode()) ITarvel.sendMsg('giftprice');
  }

  /** Without a server no answer comes that would end it, and the listener keeps the whole scene in memory. */
  override onDestroy() {
    ITarvel.removeListenerWithTarget(this);
  }

  /** Gifts count from 1; the price of an unknown one is -1. */
  getPriceWithGiftID(id: number) {
    return this.arrFactor[id - 1] ?? -1;
  }
}
