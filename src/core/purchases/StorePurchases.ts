import { Command } from '#data/Command';
import { scheduleOnce, unschedule } from '#engine/schedule';
import { LanguageData } from '#framework/util/LanguageData';
import { ITarvel } from '#network/ITarvel';
import type { Answer, Heard, Sendable, Sent } from '#network/protocol/types';
import { hasTestStore, payAtTestStore } from '#platform/pay/testStore';
import type { GameCore } from '../GameCore';
import type { Shower } from '../money/Balances';
import type { Pack } from '../money/packs';

/** Seconds after which an answer is not waited for any more. */
const PATIENCE = 10;

interface Purchase {
  readonly product: Pack;
  /** From where the player has bought: see `GameData.PRE_BUY_...`. */
  readonly place: number;
  /** Lets the goods fly to the balance, if it is still there. */
  readonly shower: Shower | undefined;
}

/**
 * The way of a purchase: the server names it, the store takes the money under that name, and the server hands out the
 * goods. One goes after the other, since answers do not say what they belong to. What has been paid is safe with the
 * server from then on: whatever breaks off here, the goods are there after the next login.
 */
export class StorePurchases {
  /** What is being bought, or was last. */
  product: Pack | null = null;
  /** The server's name for the purchase. */
  payloadID: string | null = null;
  #isUnderWay = false;

  constructor(private readonly gameCore: GameCore) {}

  listen() {
    this.gameCore.uiMng.addListener('ConnectionLost', this, () => this.#isUnderWay && this.#fail());
  }

  hasPurchase() {
    return hasTestStore;
  }

  buyStoreItem(product: Pack, place: number, shower?: Shower) {
    const { gameMng, serverMng } = this.gameCore;
    if (this.#isUnderWay) return;
    this.product = product;
    if (!this.hasPurchase()) {
      gameMng.showAlert(LanguageData.t('label_text.store_not_available'));
      return this.#fail();
    }
    // He sees at once what is the matter.
    if (serverMng?.checkLine() === false) return this.#fail();
    this.#isUnderWay = true;
    this.#ask('buy', { i: place }, 'The server does not answer. Please try again.', (answer) => {
      this.payloadID = answer.i;
      this.#openStore({ product, place, shower });
    });
  }

  /** Asks and waits. A refusal is explained in one place for all. */
  #ask<C extends Sendable>(command: C, data: Sent<C>[0], silence: string, then: (answer: Answer<C>) => void) {
    const { uiMng, gameMng } = this.gameCore;
    uiMng.removeListener(command, this);
    uiMng.addListener(command, this, (answer: Heard<C>) => {
      if (!this.#isUnderWay) return;
      uiMng.removeListener(command, this);
      unschedule(this);
      if ((answer as { cmd?: string }).cmd === 'error') this.#fail();
      else then(answer as Answer<C>);
    });
    scheduleOnce(
      this,
      () => {
        this.#fail();
        gameMng.showAlert(silence);
      },
      PATIENCE,
    );
    ITarvel.sendMsg(command, ...([data] as Sent<C>));
  }

  #openStore(purchase: Purchase) {
    const { product } = purchase;
    const goods = `${Number(product.count).toLocaleString('en')} ${product.id.includes('diamonds') ? 'diamonds' : 'coins'}`;
    this.gameCore.gameMng.showAlert(
      `${goods} for ${product.price}.\nNo real money is taken here.`,
      'Test store',
      2,
      () => void this.#pay(purchase),
      () => this.#offerAgain(purchase),
      'Pay',
    );
  }

  async #pay(purchase: Purchase) {
    const payload = this.payloadID!;
    try {
      await payAtTestStore(payload, purchase.product.id);
    } catch {
      this.#offerAgain(purchase);
      return;
    }
    // Without a line the server hands it out at the next login.
    if (!this.#isUnderWay) return;
    const { currency, balances } = this.gameCore.gameMng;
    if (purchase.shower) balances.expect('facebookBuy', purchase.shower);
    this.#ask(
      'facebookBuy',
      { facebookAppId: '', orderId: payload, cn: currency },
      'Your purchase is safe. It will arrive as soon as the server answers.',
      () => this.#end(),
    );
  }

  #offerAgain({ product, place, shower }: Purchase) {
    this.#fail();
    this.gameCore.gameMng.showAlert(
      LanguageData.t('label_text.purchase_failed_msg'),
      LanguageData.t('label_text.purchase_failed'),
      2,
      () => this.buyStoreItem(product, place, shower),
      null,
      LanguageData.t('label_text.purchase_failed_button'),
    );
  }

  #end() {
    this.#isUnderWay = false;
    unschedule(this);
  }

  /** Whoever has waited for the goods hears that they will not come now. */
  #fail() {
    this.#end();
    this.gameCore.uiMng.dispatch(Command.UI_CMD_PURCHASE_FAIL);
  }
}
