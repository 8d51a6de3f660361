import { readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import { type ClientCardId, createDeck } from '#data/cards';
import { loadPictures } from '#engine/pictures';
import { setOwnDeck, getCardPicture } from './getCardPicture';

vi.mock('#engine/pictures', () => ({ loadPictures: vi.fn(() => Promise.resolve()) }));

const ACE = 0 as ClientCardId;

it('getCardPicture returns a different picture for each card, in the standard deck and in the four-colour deck', async () => {
  const frames = ['cards', 'cards-four-colours'].flatMap((atlas) => {
    const text = readFileSync(`resources/Assets/Pictures/${atlas}@2x.json`, 'utf8');
    return Object.keys((JSON.parse(text) as { frames: object }).frames);
  });
  setOwnDeck(2);
  expect(loadPictures).not.toHaveBeenCalled();
  setOwnDeck(15);
  expect(getCardPicture(ACE)).toBe('card/Ad');
  await Promise.resolve();
  for (const cardBackId of [1, 15]) {
    const deck = createDeck().map((card) => getCardPicture(card, cardBackId));
    expect(new Set(deck).size).toBe(52);
    expect(frames).toEqual(expect.arrayContaining(deck));
  }
  expect([getCardPicture(ACE), getCardPicture(ACE, 1)]).toEqual(['card-four-colours/Ad', 'card/Ad']);
  const others = [null, -1, 53, 52].map((card) => getCardPicture(card as ClientCardId | null));
  expect(others).toEqual(['card/back', 'card/back', 'card/back', 'card/joker']);
  expect(frames).toEqual(expect.arrayContaining(others));
});
