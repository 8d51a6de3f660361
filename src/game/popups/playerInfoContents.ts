import { headIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import { Node, type Child } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import type { PlayerInfo } from './PlayerInfo';

const HEAD_HEIGHT = 108;
const ROW_HEIGHT = 88;
const GAP = 12;
const MARGIN = 16;
/** Combined height of the window's header and the strip below its content. */
const FRAME_HEIGHT = 82;

/** Labels for numbers shown side by side, keyed by caption. */
type LabelsByCaption = Record<string, Label>;

export const numberLabel = () => text('', 'heading');

function numberRow(labelsByCaption: LabelsByCaption, width: number, y: number) {
  const entries = Object.entries(labelsByCaption);
  const cellDistance = (width + GAP) / entries.length;
  const cells = entries.map(([caption, label], index) => {
    const x = (index - (entries.length - 1) / 2) * cellDistance;
    label.node.y = 14;
    return picture(
      'kit/row',
      { x, width: cellDistance - GAP, height: ROW_HEIGHT },
      label,
      text(caption, 'second', { y: -20, maxWidth: cellDistance - 2 * GAP }),
    );
  });
  return new Node({ y }, ...cells);
}

/**
 * Creates a popup with a player's avatar, name and win rate above rows of numbers. `details` are shown beside the
 * avatar, with x positions relative to the left edge.
 */
export function playerInfoContents(
  view: PlayerInfo,
  width: number,
  details: Child[],
  ...additionalRows: LabelsByCaption[]
): Child[] {
  view.lblGamePlayed = numberLabel();
  view.lblGameWon = numberLabel();
  view.lblGinKnock = numberLabel();
  view.lblUndercut = numberLabel();
  const rows: LabelsByCaption[] = [
    {
      'Game played': view.lblGamePlayed,
      'Game won': view.lblGameWon,
      'Gin/Knock': view.lblGinKnock,
      Undercut: view.lblUndercut,
    },
    ...additionalRows,
  ];
  const contentWidth = width - 4 * MARGIN;
  const height = HEAD_HEIGHT + rows.length * (GAP + ROW_HEIGHT) + 2 * MARGIN;
  const top = height / 2 - MARGIN;
  view.imgIcon = headIcon({ x: 56, size: 84 });
  view.lblName = text('', 'name', { x: 116, y: 18, align: 'left' });
  view.lblWinRate = text('', 'bigNumber', { x: contentWidth - 81, y: 12 });
  const header = picture(
    'kit/row',
    { y: top - HEAD_HEIGHT / 2, width: contentWidth, height: HEAD_HEIGHT },
    new Node(
      { x: -contentWidth / 2 },
      view.imgIcon,
      view.lblName,
      view.lblWinRate,
      text('Win rate', 'second', { x: contentWidth - 81, y: -28 }),
      ...details,
    ),
  );
  view.blackBg = dimmer();
  view.popupBg = popupWindow({
    width,
    height: height + FRAME_HEIGHT,
    title: text('Player Info', 'title'),
    content: [
      header,
      ...rows.map((labelsByCaption, index) =>
        numberRow(
          labelsByCaption,
          contentWidth,
          top - HEAD_HEIGHT - (index + 1) * (GAP + ROW_HEIGHT) + ROW_HEIGHT / 2,
        ),
      ),
    ],
    onClose: () => view.onCloseBtnClk(),
  });
  return [view.blackBg, view.popupBg];
}
