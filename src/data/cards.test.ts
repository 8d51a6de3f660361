import { expect, it } from 'vitest';
import {
  changeCardIndexToClient,
  changeCardIndexToServer,
  changeCardsToClient,
  changeCardsToServer,
  type ClientCardId,
} from './cards';

it.each([
  [0, 48],
  [51, 47],
  [4, 0],
])('converts client card %i to server card %i and back', (client, wire) => {
  expect(changeCardIndexToServer(client as ClientCardId)).toBe(wire);
  expect(changeCardIndexToClient(wire)).toBe(client);
});

it('keeps the keys of a list when converting its card ids', () => {
  expect(changeCardsToClient({ 1: 48, 2: 0 })).toEqual({ 1: 0, 2: 4 });
  expect(changeCardsToServer([0, 4] as ClientCardId[])).toEqual([48, 0]);
  expect(changeCardsToClient(null)).toEqual({});
  expect(changeCardIndexToClient(null)).toBeNull();
  expect(changeCardIndexToServer(undefined)).toBeUndefined();
});

it('the compiler prevents mixing up client and server card ids', () => {
  const client = 3 as ClientCardId;
  // @ts-expect-error A client card is not a server card.
  changeCardIndexToClient(client);
  // @ts-expect-error A plain number is not a client card.
  changeCardIndexToServer(3);
});
