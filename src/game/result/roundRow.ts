import type { ClientCardId } from '#data/cards';
import { Node, type Child } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { portrait } from '#framework/pieces/portrait';
import { tag } from '#framework/pieces/tag';
import { text } from '#framework/pieces/text';
import { CARD, pokerCard } from '../hand/RezUridePokerCard';
import type { summarizeRound } from '../hand/summarizeRound';
import type { ResultPlayer } from './ResultPlayers';

type Summary = ReturnType<typeof summarizeRound>;

interface Side {
  readonly player: ResultPlayer;
  readonly isMine: boolean;
  readonly hand: Summary['hands']['mine'];
  readonly laidOff: readonly ClientCardId[];
  /** Null for a tie. */
  readonly winner: Summary['winner'];
}

/** Where the numbers stand in the row. */
export const COLUMNS = { base: 168, bonus: 264, total: 370 };

const WAYS = { gin: ['gold', 'GIN'], knock: ['blue', 'KNOCK'], undercut: ['red', 'UNDERCUT'] } as const;

const HAND_SCALE = 0.7;
const CARD_SCALE = 0.5;

/** The result of a hand for one player: his cards, with the deadwood once more below, and what he has won. */
export function roundRow({ player, isMine, hand, laidOff, winner }: Side, y: number): Node {
  const won = winner?.isMine === isMine ? winner : null;
  const face = portrait(isMine ? 'blue' : 'pink', 'gold', { x: -364, y: 26, scale: 0.88 });
  face.face = player.face;

  const loose = winner ? hand.loose : { cards: [], places: [] };
  const isParted = loose.cards.length > 0;
  const cards = new Node(
    { x: -92, scale: HAND_SCALE },
    ...cardRow(hand, laidOff, isParted ? 52 : 0),
    ...cardRow(loose, laidOff, -52),
  );

  const [color, way] = WAYS[won?.by ?? 'knock'];
  return picture(
    won ? 'kit/row-chosen' : 'kit/row',
    { width: 864, height: 168, y },
    face,
    text(player.name, 'name', { x: -364, y: -34 }),
    text(`${player.score} points`, 'second', { x: -364, y: -58, ink: 'amount' }),
    cards,
    number(won?.base, COLUMNS.base),
    number(won?.bonus, COLUMNS.bonus),
    text(String(won?.total ?? 0), 'bigNumber', { x: COLUMNS.total, ink: won ? 'amount' : 'second' }),
    won && tag(color, way, { x: COLUMNS.total, y: -48 }),
  ).node;
}

const number = (value: number | undefined, x: number) =>
  text(String(value ?? 0), 'title', { x, ink: value === undefined ? 'second' : 'plain' });

function cardRow(
  { cards, places }: { cards: readonly ClientCardId[]; places: readonly number[] },
  laidOff: readonly ClientCardId[],
  y: number,
): Child[] {
  return cards.map((id, i) => {
    const card = pokerCard({ x: places[i]!, y, scale: CARD_SCALE });
    card.show(id);
    if (laidOff.includes(id)) card.node.add(picture('kit/card-laid-off', CARD));
    return card;
  });
}
