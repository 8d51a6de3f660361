const SUITS = ['方块', '梅花', '红桃', '黑桃'];
const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const JOKER = 52;

const rankOf = (id: number) => Math.floor(id / 4);

/** Texts and tests for card ids, for logs and for the computer opponent. */
export const CardUtils = {
  changeCardId2String(id: number): string {
    if (id === JOKER) return '王牌';
    return id < 0 ? '' : `${SUITS[id % 4]}${RANKS[rankOf(id)]}`;
  },
  changeCardList2String: (ids: readonly number[]) =>
    ids.map((id) => `${CardUtils.changeCardId2String(id)},`).join(''),

  isJokerCard: (id: number, wildId: number) => id === JOKER || rankOf(id) === rankOf(wildId),
  isShowJokerMask: () => false,

  /** Shuffles in place. */
  shuffleArray<T>(array: T[], random: () => number = Math.random): T[] {
    for (let count = array.length; count > 0; count--) {
      const index = Math.floor(random() * count);
      [array[count - 1], array[index]] = [array[index]!, array[count - 1]!];
    }
    return array;
  },
};
