import { GameData } from '#data/GameData';
import { UIInfo } from '#data/UIInfo';
import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { GameUtils } from '#framework/util/GameUtils';
import { ITarvel } from '#network/ITarvel';
import type { GameCore } from './GameCore';

type Product = (typeof GameData.facebookSkuDetails)[number];

export interface Offer {
  /** What the packs have to cover. */
  readonly amount: number;
  readonly products: readonly Product[];
  /** What the player needs, where he is told. */
  readonly needed: number | null;
}

/** The pack that covers the amount, and one beside it: no small change for whoever needs much, no fortune for little. */
export function chooseOffers(products: readonly Product[], amount: number): Product[] {
  const size = ({ count }: Product) => Number(count);
  const packs = products.toSorted((a, b) => size(a) - size(b));
  const cover = packs.find((pack) => size(pack) >= amount) ?? packs.at(-1);
  if (!cover) return [];
  const floor = packs[2] ?? cover;
  const cap = packs[4] ?? packs.at(-1)!;
  const first = size(cover) < size(cap) ? cover : cap;
  const next = packs.find((pack) => size(pack) > size(first)) ?? cover;
  return [first, size(next) > size(floor) ? next : floor];
}

/** Answers whether the player can pay. If not, he is offered what he lacks. */
export class Wallet {
  constructor(private readonly gameCore: GameCore) {}

  get #profile() {
    return ITarvel.getCurPlayer()?.trProfile;
  }

  hasEnoughChips(need: number) {
    return this.#has('coins', this.#profile?.nChips ?? 0, need, need, null);
  }

  /** With a minimum, the packs on offer cover at least that. */
  hasEnoughChips2(need: number, minimum = 0) {
    const coins = this.#profile?.nChips ?? 0;
    return this.#has('coins', coins, need, minimum || need - coins, need);
  }

  hasEnoughDiamond(need: number) {
    const diamonds = this.#profile?.nGems ?? 0;
    return this.#has('diamonds', diamonds, need, need - diamonds, need);
  }

  hasEnoughTokens() {
    if ((this.#profile?.nTokens ?? 0) >= GIN_RUMMY_OFFLINE_CONFIG.BET) return true;
    this.gameCore.uiMng.openUI(UIInfo.TOKEN_NOT_ENOUGH_TWO_ITEM);
    return false;
  }

  #has(kind: 'coins' | 'diamonds', balance: number, need: number, amount: number, needed: number | null) {
    if (balance >= need) return true;
    const isDiamond = kind === 'diamonds';
    const products = GameData.facebookSkuDetails.filter(({ id }) => id.includes('diamonds') === isDiamond);
    const offer: Offer = { amount, products: chooseOffers(products, amount), needed };
    const { uiMng, gameMng } = this.gameCore;
    const entry = isDiamond ? UIInfo.DIAMOND_NOT_ENOUGH_TWO_ITEM : UIInfo.CHIPS_NOT_ENOUGH_TWO_ITEM;
    if (!uiMng.openUI(entry, null, false, offer)) {
      const missing = GameUtils.formatNumberWithRules(need - balance);
      gameMng.showAlert(`You need ${missing} more ${kind} for this.`, `Not enough ${kind}`);
    }
    return false;
  }
}
