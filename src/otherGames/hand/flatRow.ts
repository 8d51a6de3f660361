import type { CardFan } from '#game/hand/fan';
import { CARD_SIZE } from '#game/hand/RezUridePokerCard';

const WIDTH = 1000;
const LEFT_X = -450;
const BAR_Y = 12 - CARD_SIZE.height / 2;

export const getMyCardPosition = (index: number, count: number) => ({
  x: (WIDTH / count) * index + LEFT_X,
  y: 0,
});

/** Layout of the player's hand as a flat row. */
export const flatRow: CardFan = {
  lowestY: 0,
  getCardPosition: (index, count) => ({ ...getMyCardPosition(index, count), angle: 0 }),
  getCardRotateByPos: () => 0,
  getHoveredSlot: (x, _, count) =>
    Math.min(Math.max(Math.round(((x - LEFT_X) * count) / WIDTH), 0), count - 1),
  getMeldBarPosition(begin, end, count, ownIndex) {
    const step = WIDTH / count;
    const visibleWidth = Math.min(step, CARD_SIZE.width);
    return {
      x: ((begin + end) / 2 - ownIndex) * step,
      y: BAR_Y,
      angle: 0,
      width: (end - begin) * step + visibleWidth - 10,
    };
  },
};
