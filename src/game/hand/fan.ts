import { CARD_SIZE } from './RezUridePokerCard';

/** The cards lie on a circle with this radius. Its centre is far below the hand, and each card points away from it. */
const RADIUS = 2620;
const CENTRE_Y = -2500;
/** Default angle between the first and the last card, in degrees. Narrow tables use a smaller angle. */
export const DEFAULT_SPAN = 20;

/** A card dragged up to this height, in the hand's coordinates, is over the discard pile. */
export const DISCARD_HEIGHT = 245;

const DEGREE = Math.PI / 180;

/** Radius of the circle for the meld bars, which lie along the bottom edge of the cards. */
const BAR_RADIUS = RADIUS - CARD_SIZE.height / 2 + 12;
const HALF_CARD_ANGLE = Math.atan(CARD_SIZE.width / 2 / BAR_RADIUS) / DEGREE;
const BAR_GAP = 10;

/** Returns how far a card held at this position is tilted, in degrees. */
const getCardRotateByPos = (x: number, y: number) => -Math.atan(x / (y - CENTRE_Y)) / DEGREE;

/** Calculates the positions of the cards in a hand. Angles are in degrees, counterclockwise. */
function createCardFan(span: number) {
  /** Returns the angle between neighbouring cards. It is smaller when the player has drawn an eleventh card. */
  function getAngleStep(cardCount: number) {
    const gapCount = cardCount === 11 ? 10 : 9;
    return span / gapCount;
  }

  /** Returns a card's position and angle, in the hand's coordinates. */
  function getCardPosition(index: number, cardCount: number) {
    const angle = index * getAngleStep(cardCount) - span / 2;
    return {
      x: RADIUS * Math.sin(angle * DEGREE),
      y: RADIUS * Math.cos(angle * DEGREE) + CENTRE_Y,
      angle: -angle,
    };
  }

  /**
   * Returns the position and width of the bar across the cards from `begin` to `end`. The bar ends where the next card
   * starts to cover the card at `end`. Its position is relative to the card at `ownIndex`.
   */
  function getMeldBarPosition(begin: number, end: number, cardCount: number, ownIndex: number) {
    const angleStep = getAngleStep(cardCount);
    // These angles are measured from the middle of the first card in the hand.
    const leftAngle = begin * angleStep - HALF_CARD_ANGLE;
    const isLastCard = end === cardCount - 1;
    const rightAngle = isLastCard
      ? end * angleStep + HALF_CARD_ANGLE
      : (end + 1) * angleStep - HALF_CARD_ANGLE;
    const middleAngle = (leftAngle + rightAngle) / 2;
    const angle = middleAngle - ownIndex * angleStep;
    return {
      x: BAR_RADIUS * Math.sin(angle * DEGREE),
      y: BAR_RADIUS * Math.cos(angle * DEGREE) - RADIUS,
      angle: -angle,
      width: 2 * BAR_RADIUS * Math.sin(((rightAngle - leftAngle) / 2) * DEGREE) - BAR_GAP,
    };
  }

  /** Returns the index at which a card held at this position would be inserted. */
  function getHoveredSlot(x: number, y: number, cardCount: number) {
    const index = Math.round((span / 2 - getCardRotateByPos(x, y)) / getAngleStep(cardCount));
    return Math.min(Math.max(index, 0), cardCount - 1);
  }

  // `lowestY` is the y position of the outermost cards. A card dragged lower than that would leave the screen.
  return {
    lowestY: getCardPosition(0, 10).y,
    getCardPosition,
    getMeldBarPosition,
    getCardRotateByPos,
    getHoveredSlot,
  };
}

export type CardFan = ReturnType<typeof createCardFan>;
export type MeldBarPosition = ReturnType<CardFan['getMeldBarPosition']>;

let cachedFan = { span: DEFAULT_SPAN, fan: createCardFan(DEFAULT_SPAN) };

/** Returns the fan whose first and last card are `span` degrees apart. The most recent fan is cached. */
export function getCardFan(span: number): CardFan {
  if (span !== cachedFan.span) cachedFan = { span, fan: createCardFan(span) };
  return cachedFan.fan;
}

/** Returns the largest angle in degrees, up to `DEFAULT_SPAN`, at which the hand still fits into this width. */
export function getFanSpan(width: number) {
  // The outer cards are tilted, so they need a little more width.
  const halfSpan = Math.asin((width - CARD_SIZE.width) / (2 * RADIUS + CARD_SIZE.height)) / DEGREE;
  return Math.min(DEFAULT_SPAN, 2 * halfSpan);
}
