import {
  changeCardIndexToClient,
  changeCardsToServer,
  type ClientCardId,
  type WireCardId,
} from '#data/cards';
import type { Group } from '#network/protocol/generated/requests';
import { type Arrangement, byRank } from './arrangement';
import { createGroup, getCardsByGroup, type GroupDescriptor, isMeld, SeqType } from './GroupDescriptor';

// The server counts the styles of groups from 1, one less than the hand does.

/**
 * The groups of a hand as the server takes them: melds from the lowest card on, deadwood in the server's own order,
 * with aces high. A final declaration has all its deadwood in one group.
 */
export function makeGroupToProtoObj({ cards, groups }: Arrangement, mergeDeadwood = false): Group[] {
  const loose = groups.filter((group) => !isMeld(group));
  const last = loose.at(-1);
  return groups
    .filter((group) => !mergeDeadwood || isMeld(group) || group === last)
    .map((group) => {
      const merged = mergeDeadwood && group === last ? loose : [group];
      const part = changeCardsToServer(byRank(merged.flatMap((each) => getCardsByGroup(each, cards))));
      return { style: group.style - 1, cards: isMeld(group) ? part : part.sort((a, b) => a - b) };
    });
}

type WireGroups = Readonly<
  Record<number, { readonly style: number; readonly cards?: Readonly<Record<number, WireCardId>> }>
>;

/** A declared hand: its melds as the server names them, then all deadwood. */
export function makeProtoObjToGroup(wireGroups: WireGroups) {
  const cards: ClientCardId[] = [];
  const groups: GroupDescriptor[] = [];
  const records = Object.values(wireGroups).map(({ style, cards = {} }) => ({
    style: (style + 1) as SeqType,
    cards: Object.values(cards).map(changeCardIndexToClient),
  }));
  const loose = records.filter((record) => !isMeld(record)).flatMap((record) => byRank(record.cards));
  for (const { style, cards: part } of [
    ...records.filter(isMeld),
    { style: SeqType.Scatter, cards: loose },
  ]) {
    if (!part.length) continue;
    groups.push(createGroup(cards.length, cards.length + part.length - 1, style));
    cards.push(...part);
  }
  return { cards, groups };
}
