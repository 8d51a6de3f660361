import {
  changeCardIndexToClient,
  changeCardsToServer,
  type ClientCardId,
  type WireCardId,
} from '#data/cards';
import type { Group } from '#network/protocol/generated/requests';
import { type Arrangement, sortByRank } from './arrangement';
import { createGroup, getCardsByGroup, type GroupDescriptor, isMeld, SeqType } from './GroupDescriptor';

// In messages, the style of a group is one less than its `SeqType`: 1 for a run, 2 for a set, 3 for deadwood.

/**
 * Converts the groups of a hand for a message to the server. The ace is the lowest card in melds and the highest in
 * deadwood. With `mergeDeadwood`, all deadwood is in one group, as a final declaration requires.
 */
export function makeGroupToProtoObj({ cards, groups }: Arrangement, mergeDeadwood = false): Group[] {
  const deadwoodGroups = groups.filter((group) => !isMeld(group));
  return groups.flatMap((group) => {
    const style = group.style - 1;
    if (isMeld(group)) {
      const meld = sortByRank(getCardsByGroup(group, cards));
      return { style, cards: changeCardsToServer(meld) };
    }
    // The merged group takes the place of the last deadwood group.
    if (mergeDeadwood && group !== deadwoodGroups.at(-1)) return [];
    const sourceGroups = mergeDeadwood ? deadwoodGroups : [group];
    const deadwood = sourceGroups.flatMap((source) => getCardsByGroup(source, cards));
    return { style, cards: changeCardsToServer(deadwood).sort((a, b) => a - b) };
  });
}

type MessageGroups = Readonly<
  Record<number, { readonly style: number; readonly cards?: Readonly<Record<number, WireCardId>> }>
>;

/** Converts the groups of a declared hand from a message: first the melds, then all deadwood in one group. */
export function makeProtoObjToGroup(wireGroups: MessageGroups) {
  const cards: ClientCardId[] = [];
  const groups: GroupDescriptor[] = [];
  const convertedGroups = Object.values(wireGroups).map(({ style, cards = {} }) => ({
    style: (style + 1) as SeqType,
    cards: Object.values(cards).map(changeCardIndexToClient),
  }));
  const deadwoodCards = convertedGroups
    .filter((convertedGroup) => !isMeld(convertedGroup))
    .flatMap((convertedGroup) => sortByRank(convertedGroup.cards));
  for (const { style, cards: groupCards } of [
    ...convertedGroups.filter(isMeld),
    { style: SeqType.Scatter, cards: deadwoodCards },
  ]) {
    if (!groupCards.length) continue;
    groups.push(createGroup(cards.length, cards.length + groupCards.length - 1, style));
    cards.push(...groupCards);
  }
  return { cards, groups };
}
