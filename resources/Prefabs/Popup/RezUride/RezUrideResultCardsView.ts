import { fonts, raised, text as ink } from '#art/theme';
import { make, Node, type NodeProps } from '#engine/node';
import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { Skeleton } from '#engine/skeleton/skeleton';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ScrollUpBoldLabel } from '#framework/widgets/labels';
import { OpenHand } from '#game/result/OpenHand';
import { playerPlate } from '#game/result/PlayerPlate';
import { APART, RezUrideResultCardsView, type RevealSide } from '#game/result/RezUrideResultCardsView';
import { ownTable } from '#game/table/emptyTable';

export const pictures = ['table', 'cards', 'avatars', 'Backgrounds/table@2x', 'Backgrounds/room@0.125x'];
/** The effect of who has chosen none. */
export const skeletons = ['gin-1'];

/** The cards leave room for the portraits on the left. */
const MIDDLE = 36;

/** A number that rolls to its next value. */
function number(format: string, size: number, color: string, edge: string, props?: NodeProps) {
  const label = make(ScrollUpBoldLabel, props);
  Object.assign(label, { format, minStep: 1 });
  label.style = { font: fonts.display, size, color, outline: { color: edge, width: size / 6 } };
  label.initNumber(0);
  return label;
}

/** The player's things are blue and below, his rival's pink and above. */
function side(isMine: boolean): RevealSide {
  const pointLabel = number('{0}', 70, '#fff', isMine ? raised.blue.edge : '#8E1A48');
  const turn = isMine ? -1 : 1;
  const hand = make(OpenHand, { x: MIDDLE, y: isMine ? -217 : 159 });
  hand.side = turn;
  return {
    hand,
    plate: playerPlate(isMine ? 'blue' : 'pink', { x: -482, y: isMine ? -196 : 168 }),
    points: picture(`kit/duel-${isMine ? 'blue' : 'pink'}`, { x: turn * APART, angle: turn * 7 }, pointLabel)
      .node,
    pointLabel,
  };
}

export default prefab(RezUrideResultCardsView, (view) => {
  const mine = (view.mine = side(true));
  const his = (view.his = side(false));
  mine.points.scaleY = his.points.scaleY = 0;
  return [
    (view.blackBg = new Node({ width: screen.width, height: screen.height, active: false })),
    (view.table = ownTable({ opacity: 0 })),
    (view.ending = picture(
      'kit/plate',
      { x: -320, y: -22, width: 164, height: 84, scale: 0 },
      (view.endingTag = new Node({ y: 15 })),
      (view.endingBy = text('', 'label', { y: -17, ink: 'onFelt' })),
    ).node),
    (view.duel = new Node(
      { x: MIDDLE, y: -22 },
      (view.speed = new Node(
        { opacity: 0 },
        picture('effect/glow', { width: 760, height: 400, color: 0xbdf7e0, opacity: 110 }),
        picture('effect/speed', { x: -190 }),
        picture('effect/speed', { x: 190, angle: 180 }),
      )),
      mine.points,
      his.points,
      (view.burst = new Node(
        { scale: 0 },
        picture('effect/sparkle', { x: -44, y: 64, scale: 0.5 }),
        picture('effect/sparkle', { x: 38, y: 72, scale: 0.35 }),
        picture('effect/sparkle', { x: 48, y: -66, scale: 0.55, color: 0xfff3b8 }),
        picture('effect/burst'),
        text('VS', 'bigNumber', { ink: 'bad', scale: 0.7 }),
      )),
    )),
    (view.score = picture(
      'kit/plate',
      { x: 392, y: -22, width: 164, height: 84, scale: 0 },
      (view.scoreCaption = text('', 'label', { y: 23, ink: 'onFelt' })),
      (view.scoreLabel = number('+{0}', 40, ink.amount, '#5A2A00', { y: -10 })),
    ).node),
    (view.spadeBadge = new Node(
      { x: 392, y: 48, scale: 0 },
      picture(
        'kit/tag-gold',
        { width: 72, height: 26, scale: 1.5 },
        picture('suit/spades', { x: -14, color: 0x5a2a00 }),
        text('×2', 'name', { x: 14, ink: 'onGold' }),
      ),
    )),
    (view.ginEffect = make(Skeleton, { x: MIDDLE, y: -22, active: false })),
    (view.ribbon = picture(
      'effect/ribbon-violet',
      { x: MIDDLE, y: -118, width: 340, scale: 0 },
      (view.ribbonLabel = text('', 'heading')),
    ).node),
    (view.players = new Node({ opacity: 0 }, mine.plate, his.plate)),
    his.hand,
    mine.hand,
  ];
});
