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

it('keeps arrays, keys and missing cards when it converts card ids', () => {
  expect(changeCardsToClient({ 1: 48, 2: 0 })).toEqual({ 1: 0, 2: 4 });
  expect(changeCardsToServer([0, 4] as ClientCardId[])).toEqual([48, 0]);
  expect(changeCardsToClient(null)).toEqual({});
  expect(changeCardIndexToClient(null)).toBeNull();
  expect(changeCardIndexToServer(undefined)).toBeUndefined();
});

it('the compiler rejects card ids of the wrong format', () => {
  const client = 3 as ClientCardId;
  // @ts-expect-error It is no card of the wire.
  changeCardIndexToClient(client);
  // @ts-expect-error A number of unknown form is no card of the client.
  changeCardIndexToServer(3);
});
