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
])('card %i is %i on the wire', (client, wire) => {
  expect(changeCardIndexToServer(client as ClientCardId)).toBe(wire);
  expect(changeCardIndexToClient(wire)).toBe(client);
});

it('keeps the container, its keys and what is missing', () => {
  expect(changeCardsToClient({ 1: 48, 2: 0 })).toEqual({ 1: 0, 2: 4 });
  expect(changeCardsToServer([0, 4] as ClientCardId[])).toEqual([48, 0]);
  expect(changeCardsToClient(null)).toEqual({});
  expect(changeCardIndexToClient(null)).toBeNull();
  expect(changeCardIndexToServer(undefined)).toBeUndefined();
});

it('tells the two forms apart before the game runs', () => {
  const client = 3 as ClientCardId;
  // @ts-expect-error It is no card of the wire.
  changeCardIndexToClient(client);
  // @ts-expect-error A number of unknown form is no card of the client.
  changeCardIndexToServer(3);
});
