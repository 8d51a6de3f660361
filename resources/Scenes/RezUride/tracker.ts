import { make, type NodeProps } from '#engine/node';
import { iconButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { RummyShowCard } from '#game/table/widgets/RummyShowCard';
import { TrackerAccess } from '#game/table/widgets/TrackerAccess';

const SUITS = ['diamonds', 'clubs', 'hearts', 'spades'];
const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const COLUMN = 19;
const ROW = 21;

/** The button of the card tracker, and the tracker below it. */
export function trackerAccess(props: NodeProps): TrackerAccess {
  const view = make(TrackerAccess, props);
  const tracker = make(RummyShowCard, { x: -56, y: -96, active: false });
  tracker.lblCardPanels = SUITS.map((_, row) =>
    RANKS.map(
      (rank, column) =>
        text(rank, 'small', { x: -104 + column * COLUMN, y: (1.5 - row) * ROW, ink: 'plain' }).node,
    ),
  );
  tracker.node.add(
    picture('kit/panel', { width: 284, height: 100 }),
    ...SUITS.map((suit, row) =>
      picture(`suit/${suit}`, { x: -126, y: (1.5 - row) * ROW, width: 14, height: 14 }),
    ),
    ...tracker.lblCardPanels.flat(),
  );
  view.N_LeftCards = tracker;
  view.Btn_ShowCards = iconButton('cards', 'quiet', {}, () => view.onBtnShowCardClicked());
  view.lblShowCardsCountdown = text('', 'small', { y: -32 });
  view.node.add(view.Btn_ShowCards, view.lblShowCardsCountdown, tracker);
  return view;
}
