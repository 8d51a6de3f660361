import { CARD } from './RezUridePokerCard';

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

/** A bar lies across the lower edge of the cards. */
const BAR_RADIUS = RADIUS - CARD.height / 2 + 12;
const HALF_CARD = Math.atan(CARD.width / 2 / BAR_RADIUS) / DEGREE;
const BAR_GAP = 10;

/** A bar across neighbours, as far as the next card leaves them in sight; seen from one of them. */
export function getBar(begin: number, end: number, count: number, from: number) {
  const step = stepOf(count);
  const left = begin * step - HALF_CARD;
  const right = end === count - 1 ? end * step + HALF_CARD : (end + 1) * step - HALF_CARD;
  const angle = (left + right) / 2 - from * step;
  return {
    x: BAR_RADIUS * Math.sin(angle * DEGREE),
    y: BAR_RADIUS * Math.cos(angle * DEGREE) - RADIUS,
    angle: -angle,
    width: 2 * BAR_RADIUS * Math.sin(((right - left) / 2) * DEGREE) - BAR_GAP,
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

/** How the cards of a hand lie. */
export const fan = { lowest: LOWEST, getSlot, getBar, getCardRotateByPos, getHoveredSlot };
