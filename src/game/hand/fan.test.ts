import { expect, it } from 'vitest';
import { getFan, DEFAULT_SPAN } from './fan';

it("converts a card's index in the player's hand to its position on the screen, and back", () => {
  const { getHoveredSlot, getSlot } = getFan(DEFAULT_SPAN);
  const points = [getSlot(0, 10), getSlot(9, 10), getSlot(5, 11), getSlot(5, 10)];
  expect(points.map(({ x, y }) => [x.toFixed(1), y.toFixed(1)])).toEqual([
    ['-455.0', '80.2'],
    ['455.0', '80.2'],
    ['0.0', '120.0'],
    ['50.8', '119.5'],
  ]);
  for (const count of [10, 11])
    for (let i = 0; i < count; i++) {
      const { x, y } = getSlot(i, count);
      expect(getHoveredSlot(x + 5, y + 100, count)).toBe(i);
    }
  expect(getHoveredSlot(-900, 0, 10)).toBe(0);
  expect(getHoveredSlot(900, 0, 10)).toBe(9);
});
