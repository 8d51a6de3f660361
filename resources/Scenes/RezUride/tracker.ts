import { raised } from '#art/theme';
import { make, type NodeProps } from '#engine/node';
import { iconButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { setEdge, text } from '#framework/pieces/text';
import { RummyShowCard } from '#game/table/widgets/RummyShowCard';
import { TrackerAccess } from '#game/table/widgets/TrackerAccess';

const SUITS = ['diamonds', 'clubs', 'hearts', 'spades'];
const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
/** As large as it can be between the buttons, the rival and the discard pile. */
const PANEL = { width: 372, height: 106 };
const COLUMN = 26;
const ROW = 24;

/** The button of the card tracker, and the tracker below it. */
export function trackerAccess(props: NodeProps): TrackerAccess {
  const view = make(TrackerAccess, props);
  const tracker = make(RummyShowCard, { x: -97, y: -118, active: false });
  const left = (-RANKS.length / 2) * COLUMN;
  const yOf = (row: number) => (1.5 - row) * ROW;
  tracker.lblCardPanels = SUITS.map((_, row) =>
    RANKS.map((rank, i) => text(rank, 'name', { x: left + (i + 1) * COLUMN, y: yOf(row) }).node),
  );
  tracker.node.add(
    picture('kit/panel', PANEL),
    ...SUITS.map((suit, row) => picture(`suit/${suit}`, { x: left, y: yOf(row), width: 18, height: 18 })),
    ...tracker.lblCardPanels.flat(),
  );
  view.step = 62;
  view.N_LeftCards = tracker;
  view.Btn_ShowCards = iconButton('cards', 'quiet', {}, () => view.onBtnShowCardClicked());
  view.lblShowCardsCountdown = text('', 'small', { y: -32, ink: 'plain' });
  setEdge(view.lblShowCardsCountdown, raised.violet.edge);
  view.node.add(view.Btn_ShowCards, view.lblShowCardsCountdown, tracker);
  return view;
}
