import type { Label } from '#engine/label';
import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { portrait } from '#framework/pieces/portrait';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideTrainingPlayerInfo } from '#game/popups/RezUrideTrainingPlayerInfo';

export const pictures = ['table', 'faces'];

const CELL = { width: 134, height: 88, y: -60 };

/** One of the four numbers in the lower row. */
const cell = (column: number, name: string, number: Label) => {
  number.node.y = 14;
  return picture('kit/row', { ...CELL, x: (column - 1.5) * 146 }, number, text(name, 'second', { y: -20 }));
};

export default prefab(RezUrideTrainingPlayerInfo, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 636,
    height: 322,
    title: text('Player Info', 'title'),
    content: [
      picture(
        'kit/row',
        { width: 572, height: 108, y: 50 },
        (view.imgIcon = portrait('blue', 'gold', { x: -230, scale: 0.84 })),
        (view.lblName = text('', 'name', { x: -170, y: 18, align: 'left' })),
        picture('icon/coin', { x: -156, y: -17, width: 28, height: 28 }),
        (view.lblTokens = text('', 'amount', { x: -134, y: -17, align: 'left' })),
        (view.lblWinRate = text('', 'bigNumber', { x: 205, y: 12 })),
        text('Win rate', 'second', { x: 205, y: -28 }),
      ),
      cell(0, 'Game played', (view.lblGamePlayed = text('', 'heading'))),
      cell(1, 'Game won', (view.lblGameWon = text('', 'heading'))),
      cell(2, 'Gin/Knock', (view.lblGinKnock = text('', 'heading'))),
      cell(3, 'Undercut', (view.lblUndercut = text('', 'heading'))),
    ],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
