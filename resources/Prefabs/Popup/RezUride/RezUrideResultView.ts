import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { list } from '#framework/pieces/list';
import { tabs } from '#framework/pieces/tabs';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { addCountdown } from '#game/result/countdownChip';
import { RezUrideResultView } from '#game/result/RezUrideResultView';
import { COLUMNS } from '#game/result/roundRow';
import { scoreRow } from '#game/result/scoreRow';

export const pictures = ['table', 'cards', 'avatars'];

const heading = (string: string, x: number) => text(string, 'second', { x, y: 178 });

export default prefab(RezUrideResultView, (view) => {
  view.closeBtn = button('green', 'Continue', { width: 240 }, () => view.onCloseBtnClk());
  const { label, chip } = addCountdown(view.closeBtn);
  view.countdownLabel = label;
  view.countdownChip = chip;

  view.tabs = tabs(['Result', 'Score'], { x: -336, y: 243, width: 208 }, (index) =>
    view.showPage(index),
  ).node;

  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 928,
      height: 552,
      title: (view.titleLabel = text('', 'title')),
      content: [
        (view.resultPage = new Node(
          {},
          heading('BASE', COLUMNS.base),
          heading('BONUS', COLUMNS.bonus),
          heading('TOTAL', COLUMNS.total),
        )),
        (view.scorePage = new Node(
          { active: false },
          (view.targetLabel = text('', 'label', { y: 166, ink: 'second' })),
          (view.scoreList = list({ width: 328, height: 330, y: -16, size: 44, gap: 6, margin: 0 }, scoreRow)),
        )),
      ],
      buttons: [view.closeBtn],
    }).add(view.tabs)),
  ];
});
