import { type ClientCardId, sumCardPoints } from '#data/cards';
import { performWithDelay } from '#engine/actions';
import type { Node } from '#engine/node';
import type { RezUrideCenterSeat } from '#game/table/seats/RezUrideCenterSeat';

const SECONDS_PER_CARD = 0.28;

/** Highlights one card after the other, while the label counts up to the deadwood points of all cards. */
export function animateDeadwoodCount(
  { rummyCardBar, lblDeadwood, gameCore }: RezUrideCenterSeat,
  cards: readonly ClientCardId[],
  timer: Node,
) {
  const finalText = lblDeadwood.string;
  const show = (count: number) => {
    const lit = cards.slice(0, count);
    rummyCardBar.highlightCard(lit);
    lblDeadwood.string = count < cards.length ? String(sumCardPoints(lit)) : finalText;
    if (count) gameCore.gameMng.playAudioEffect('result_scoreup', false, 0.5);
    if (count < cards.length) performWithDelay(timer, SECONDS_PER_CARD, () => show(count + 1));
  };
  show(0);
}
