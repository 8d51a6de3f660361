import type { ClientCardId } from '#data/cards';

export const SeqType = { FirstLife: 1, SecondLife: 2, Sets: 3, Scatter: 4 } as const;
export type SeqType = (typeof SeqType)[keyof typeof SeqType];

/** Adjacent cards in a hand that form a group: a run (`SecondLife`), a set (`Sets`) or deadwood (`Scatter`). */
export interface GroupDescriptor {
  /** Indexes of the group's first and last card in the hand, both inclusive. */
  begin: number;
  end: number;
  style: SeqType;
  /** 1 for a meld, 3 for deadwood. */
  gcolor: 1 | 3;
  text: string;
}

export const isMeld = ({ style }: Pick<GroupDescriptor, 'style'>) => style !== SeqType.Scatter;

export const createGroup = (begin: number, end: number, style: SeqType): GroupDescriptor => ({
  begin,
  end,
  style,
  gcolor: style === SeqType.Scatter ? 3 : 1,
  text: '',
});

export const getCardsByGroup = ({ begin, end }: GroupDescriptor, cards: readonly ClientCardId[]) =>
  cards.slice(begin, end + 1);
