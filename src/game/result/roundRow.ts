import { type ClientCardId, pointsOf } from '#data/cards';
import { Node, type Child } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { portrait } from '#framework/pieces/portrait';
import { tag } from '#framework/pieces/tag';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
import { CARD, pokerCard } from '../hand/RezUridePokerCard';
import type { summarizeRound } from './summarizeRound';
import type { ResultPlayer } from './ResultPlayers';

type Summary = ReturnType<typeof summarizeRound>;

interface Side {
  readonly player: ResultPlayer;
  readonly isMine: boolean;
  readonly hand: Summary['hands']['mine'];
  readonly laidOff: readonly ClientCardId[];
  /** Null for a tie. */
  readonly winner: Summary['winner'];
  /** Coins for a point; 0 where points are only counted. */
  readonly pointValue: number;
}

/** Where the numbers stand in the row. */
export const COLUMNS = { base: 160, bonus: 258, total: 356 };

const WAYS = { gin: ['gold', 'GIN'], knock: ['blue', 'KNOCK'], undercut: ['red', 'UNDERCUT'] } as const;

const HAND_SCALE = 0.7;
const CARD_SCALE = 0.5;
/** Lies over cards that belong to no meld. */
const VEIL = 0xbcb7cb;

/** The result of a hand for one player: his cards, with the deadwood once more below, and what he has won. */
export function roundRow({ player, isMine, hand, laidOff, winner, pointValue }: Side, y: number): Node {
  const won = winner?.isMine === isMine ? winner : null;
  const face = portrait(isMine ? 'blue' : 'pink', 'gold', { x: -364, y: 26, scale: 0.88 });
  face.face = player.face;

  const loose = winner ? hand.loose : { cards: [], places: [] };
  const isParted = loose.cards.length > 0;
  const cards = new Node(
    { x: -92, scale: HAND_SCALE },
    ...cardRow(hand, isParted ? 52 : 0, laidOff, player.cardBackId, hand.loose.cards),
    ...cardRow(loose, -52, laidOff, player.cardBackId),
    isParted && countDeadwood(loose, laidOff),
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
    ...(won && pointValue ? coins(pointValue * won.total) : []),
  ).node;
}

/** Names the second row, so that nobody takes it for more cards. */
function countDeadwood(
  { cards, places }: Summary['hands']['mine']['loose'],
  laidOff: readonly ClientCardId[],
) {
  const points = pointsOf(cards.filter((card) => !laidOff.includes(card)));
  const [first, last] = [places[0]!, places.at(-1)!];
  const width = Math.max(last - first + CARD.width * CARD_SCALE - 6, 150);
  return picture(
    'kit/meld-deadwood',
    { x: (first + last) / 2, y: -86, width, height: 26 },
    text(`Deadwood ${points}`, 'label', { ink: 'plain' }),
  );
}

const coins = (amount: number) => [
  picture('icon/coin', { x: 184, y: -48, width: 30, height: 30 }),
  text(`+${GameUtils.formatNumberWithRules(amount)}`, 'amount', { x: 204, y: -48, align: 'left' }),
];

const number = (value: number | undefined, x: number) =>
  text(String(value ?? 0), 'title', { x, ink: value === undefined ? 'second' : 'plain' });

function cardRow(
  { cards, places }: { cards: readonly ClientCardId[]; places: readonly number[] },
  y: number,
  laidOff: readonly ClientCardId[],
  cardBackId: number | undefined,
  veiled: readonly ClientCardId[] = [],
): Child[] {
  return cards.map((id, i) => {
    const card = pokerCard({ x: places[i]!, y, scale: CARD_SCALE });
    card.cardBackId = cardBackId;
    card.show(id);
    if (veiled.includes(id)) card.cardSprite.node.color = VEIL;
    if (laidOff.includes(id)) card.node.add(picture('kit/card-laid-off', CARD));
    return card;
  });
}
