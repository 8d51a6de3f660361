import { expect, it } from 'vitest';
import { getCardFan, DEFAULT_SPAN } from './fan';

it("converts a card's index in the player's hand to its position on the screen, and back", () => {
  const { getHoveredSlot, getCardPosition } = getCardFan(DEFAULT_SPAN);
  const points = [
    getCardPosition(0, 10),
    getCardPosition(9, 10),
    getCardPosition(5, 11),
    getCardPosition(5, 10),
  ];
  expect(points.map(({ x, y }) => [x.toFixed(1), y.toFixed(1)])).toEqual([
    ['-455.0', '80.2'],
    ['455.0', '80.2'],
    ['0.0', '120.0'],
    ['50.8', '119.5'],
  ]);
  for (const count of [10, 11])
    for (let i = 0; i < count; i++) {
      const { x, y } = getCardPosition(i, count);
      expect(getHoveredSlot(x + 5, y + 100, count)).toBe(i);
    }
  expect(getHoveredSlot(-900, 0, 10)).toBe(0);
  expect(getHoveredSlot(900, 0, 10)).toBe(9);
});
