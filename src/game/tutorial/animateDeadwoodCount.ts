import { type ClientCardId, sumCardPoints } from '#data/cards';
import { performWithDelay } from '#engine/actions';
import type { Node } from '#engine/node';
import type { RezUrideCenterSeat } from '#game/table/seats/RezUrideCenterSeat';

const SECONDS_PER_CARD = 0.28;

/** Highlights the cards one by one while the label counts up to their deadwood points. */
export function animateDeadwoodCount(
  { rummyCardBar, lblDeadwood, gameCore }: RezUrideCenterSeat,
  cards: readonly ClientCardId[],
  timerNode: Node,
) {
  const finalText = lblDeadwood.string;
  const showCountedCards = (count: number) => {
    const countedCards = cards.slice(0, count);
    rummyCardBar.highlightCard(countedCards);
    lblDeadwood.string = count < cards.length ? String(sumCardPoints(countedCards)) : finalText;
    if (count) gameCore.gameMng.playAudioEffect('result_scoreup', false, 0.5);
    if (count < cards.length)
      performWithDelay(timerNode, SECONDS_PER_CARD, () => showCountedCards(count + 1));
  };
  showCountedCards(0);
}
