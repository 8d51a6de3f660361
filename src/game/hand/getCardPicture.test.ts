import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { ClientCardId } from '#data/cards';
import { getCardPicture } from './getCardPicture';

it('finds a face of its own for every card of both decks', () => {
  const frames = ['cards', 'cards-four-colours'].flatMap((atlas) => {
    const text = readFileSync(`resources/Assets/Pictures/${atlas}@2x.json`, 'utf8');
    return Object.keys((JSON.parse(text) as { frames: object }).frames);
  });
  for (const cardBackId of [1, 15]) {
    const deck = Array.from({ length: 52 }, (_, card) => getCardPicture(card as ClientCardId, cardBackId));
    expect(new Set(deck).size).toBe(52);
    expect(frames).toEqual(expect.arrayContaining(deck));
  }
  expect([getCardPicture(0 as ClientCardId), getCardPicture(50 as ClientCardId, 15)]).toEqual([
    'card/Ad',
    'card/Kh',
  ]);
  expect(frames).toContain(getCardPicture(null));
});
