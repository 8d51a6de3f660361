import type { ClientCardId } from '#data/cards';
import { GROUP_TYPE } from '#data/VornixConfig';
import { CardUtils } from '#framework/util/CardUtils';
import {
  areNear,
  type CardGroup,
  findMelds,
  fits,
  isLongRun,
  isMeld,
  isRelated,
  rankOf,
  suitOf,
} from './CardGroup';

const { SEQUENCE, SET, SEPARATE } = GROUP_TYPE;

function remove<T>(list: T[], entries: readonly T[]) {
  for (const entry of entries) list.splice(list.indexOf(entry), 1);
}

/**
 * The computer does not weigh its cards. It holds a gin hand from the deal on; how long it waits, and how much of
 * the hand it spoils before the player sees it, make it a strong or a weak opponent. For that it keeps a few cards
 * out of the stock, so it never shows a card that the player knows to be elsewhere.
 */
export class ComputerHand {
  winCardGroup: CardGroup[] = [];
  #related: { readonly card: ClientCardId; readonly meld: CardGroup } | null = null;
  readonly #lowCards: ClientCardId[] = [];
  /** The player saw it take these from the pile, so they stay in the hand. */
  readonly #taken = new Set<ClientCardId>();
  readonly #random: () => number;

  /** Takes its cards from the deck. */
  constructor(deck: ClientCardId[], random: () => number) {
    this.#random = random;
    for (const size of CardUtils.shuffleArray([3, 3, 4], random)) {
      const types = this.#either([SEQUENCE, SET], [SET, SEQUENCE]);
      const meld = this.#findMeld(types[0]!, size, deck) ?? this.#findMeld(types[1]!, size, deck);
      if (!meld) continue;
      this.winCardGroup.push(meld);
      remove(deck, meld.cards);
    }
    this.#holdBack(deck);
  }

  get cards(): ClientCardId[] {
    return this.winCardGroup.flatMap((group) => group.cards);
  }

  /** How many low cards are kept out of the stock. They still count as part of it. */
  get heldBackCount() {
    return this.#lowCards.length;
  }

  /** Shows one of its cards as the upcard of the deal. It takes the card back in its first turn. */
  showUpcard(): ClientCardId {
    const card = this.#pick(this.cards)!;
    this.#taken.add(card);
    return card;
  }

  /** Takes a discard into one of its sets and answers the card that leaves for it, or null when it wants none. */
  exchange(discard: ClientCardId): ClientCardId | null {
    const set = this.winCardGroup.find((group) => group.type === SET && fits(discard, group));
    if (!set || set.cards.filter((card) => this.#taken.has(card)).length === 2) return null;
    const keptSuit = this.#related?.meld === set ? suitOf(this.#related.card) : null;
    const index = set.cards.findIndex((card) => !this.#taken.has(card) && suitOf(card) !== keptSuit);
    this.#taken.add(discard);
    return set.cards.splice(index, 1, discard)[0]!;
  }

  /** Gives the second of its held-back low cards to the stock. */
  releaseLowCard(stock: ClientCardId[]) {
    if (this.#lowCards.length === 2) stock.push(this.#lowCards.pop()!);
  }

  /** Spoils the hand to about that many deadwood cards, as far as the held-back cards allow. */
  getLoseCardGroup(count: number | null) {
    for (const step of this.#stepsTo(count)) step.call(this);
    // The cards of two spoiled melds may have made a new one.
    if (count !== null && count >= 4) this.#regroup();
  }

  #stepsTo(count: number | null): (() => void)[] {
    const hasLongRun = this.winCardGroup.some(isLongRun);
    const six = [this.#breakRelatedMeld, this.#breakMeld];
    switch (count) {
      case 1:
        return [this.#addLowCard];
      case 2:
        return [this.#addRelatedCard];
      case 3:
        return this.#either([this.#breakRelatedMeld], [this.#breakMeld]);
      case 4:
        if (hasLongRun) return [this.#breakLongRun];
        return this.#either([this.#breakRelatedMeld, this.#addLowCard], [this.#breakMeld, this.#addRelatedCard]);
      case 6:
        return six;
      case 7:
        if (hasLongRun) return this.#either([...six, this.#addLowCard], [this.#breakLongRun, this.#breakRelatedMeld]);
        return [...six, this.#addLowCard];
      default:
        return [];
    }
  }

  #addLowCard() {
    this.#addCard(this.#lowCards.pop());
  }

  #addRelatedCard() {
    this.#addCard(this.#takeRelated()?.card);
  }

  /** The card takes the place of one from the meld of four. */
  #addCard(card: ClientCardId | undefined) {
    const meld = this.winCardGroup.find((group) => isMeld(group) && group.cards.length === 4);
    if (card === undefined || !meld) return;
    const index = meld.type === SET ? Math.floor(4 * this.#random()) : this.#either(0, 3);
    meld.cards.splice(this.#mayLeave(meld, [index, 3 - index]), 1);
    this.winCardGroup.push({ type: SEPARATE, cards: [card] });
  }

  #breakRelatedMeld() {
    const related = this.#takeRelated();
    if (!related) return;
    const { card, meld } = related;
    if (meld.type === SEQUENCE && suitOf(card) === suitOf(meld.cards[0]!))
      return this.#break(meld, card, [1, card < meld.cards[0]! ? 2 : 0]);
    // What has something in common with the card stays.
    const trait = meld.type === SET ? suitOf : rankOf;
    const others = [0, 1, 2].filter((index) => trait(meld.cards[index]!) !== trait(card));
    this.#break(meld, card, [...others, 0, 1, 2]);
  }

  #breakMeld() {
    const meld = this.winCardGroup.find((group) => isMeld(group) && group.cards.length === 3);
    if (meld) this.#break(meld, this.#lowCards.pop(), [Math.floor(3 * this.#random()), 2, 1, 0]);
  }

  #breakLongRun() {
    const index = this.#either(1, 2);
    this.#break(this.winCardGroup.find(isLongRun)!, this.#lowCards.pop(), [index, 3 - index]);
  }

  /** The card takes the place of the first of these that may leave; the others are deadwood with it. */
  #break(meld: CardGroup, card: ClientCardId | undefined, indexes: number[]) {
    if (card === undefined) return;
    meld.cards[this.#mayLeave(meld, indexes)] = card;
    meld.type = SEPARATE;
  }

  #mayLeave({ cards }: CardGroup, indexes: number[]): number {
    return indexes.find((index) => !this.#taken.has(cards[index]!)) ?? indexes[0]!;
  }

  #regroup() {
    const deadwood = this.winCardGroup.filter((group) => !isMeld(group)).flatMap((group) => group.cards);
    this.winCardGroup = this.winCardGroup.filter(isMeld);
    while (deadwood.length > 0) {
      const group = this.#getGroup(deadwood);
      this.winCardGroup.push(group);
      remove(deadwood, group.cards);
    }
  }

  #getGroup(cards: readonly ClientCardId[]): CardGroup {
    return (
      this.#findMeld(SEQUENCE, 4, cards) ??
      this.#findMeld(SEQUENCE, 3, cards) ??
      this.#findMeld(SET, 4, cards) ??
      this.#findMeld(SET, 3, cards) ?? { type: SEPARATE, cards: [...cards] }
    );
  }

  #findMeld(type: GROUP_TYPE, size: number, cards: readonly ClientCardId[]): CardGroup | undefined {
    const isFree = (meld: CardGroup) => !this.winCardGroup.some((other) => areNear(meld, other));
    return this.#pick(findMelds(type, size, cards).filter(isFree));
  }

  /** Keeps cards that fit no meld out of the stock, to spoil the hand with: one that looks kept, and low ones. */
  #holdBack(deck: ClientCardId[]) {
    const melds = this.winCardGroup;
    const loose = deck.filter((card) => !melds.some((meld) => fits(card, meld)));
    const short = melds.filter(({ cards }) => cards.length === 3);
    const related = loose.flatMap((card) => {
      const meld = short.find((meld) => isRelated(card, meld));
      return meld ? [{ card, meld }] : [];
    });
    this.#related = this.#pick(related) ?? null;
    const low = loose.filter((card) => rankOf(card) <= 2 && card !== this.#related?.card);
    this.#lowCards.push(...CardUtils.shuffleArray(low, this.#random).slice(0, melds.some(isLongRun) ? 1 : 2));
    remove(deck, this.#related ? [this.#related.card, ...this.#lowCards] : this.#lowCards);
  }

  #takeRelated() {
    const related = this.#related;
    this.#related = null;
    return related;
  }

  #pick<T>(list: readonly T[]): T | undefined {
    return list[Math.floor(list.length * this.#random())];
  }

  #either<T>(one: T, other: T): T {
    return this.#random() < 0.5 ? one : other;
  }
}
