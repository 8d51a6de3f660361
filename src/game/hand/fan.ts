/** The cards lie on a circle around a point below the hand, each turned away from it. */
const RADIUS = 2620;
const CENTRE = -2500;
/** Degrees from the first to the last card. */
const SPAN = 20;

/** Held this high, a card is over the discard pile. */
export const DISCARD_HEIGHT = 245;

const DEGREE = Math.PI / 180;

/** The step from card to card; only a hand with a drawn card has eleven. */
const stepOf = (count: number) => SPAN / (count === 11 ? 10 : 9);

/** Where a card rests, in the hand's own space. Angles are in degrees and turn to the left. */
export function getSlot(index: number, count: number) {
  const angle = index * stepOf(count) - SPAN / 2;
  return {
    x: RADIUS * Math.sin(angle * DEGREE),
    y: RADIUS * Math.cos(angle * DEGREE) + CENTRE,
    angle: -angle,
  };
}

/** Where the outermost cards rest: held any lower, a card would leave the screen. */
export const LOWEST = getSlot(0, 10).y;

/** How a card is turned that is held somewhere over the hand. */
export const getCardRotateByPos = (x: number, y: number) => -Math.atan(x / (y - CENTRE)) / DEGREE;

/** The slot over which a card is held. */
export function getHoveredSlot(x: number, y: number, count: number) {
  const index = Math.round((SPAN / 2 - getCardRotateByPos(x, y)) / stepOf(count));
  return Math.min(Math.max(index, 0), count - 1);
}
