import { make, Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { ScrollView } from '#engine/scroll';
import { button } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { tabs } from '#framework/pieces/tabs';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { addCountdown } from '#game/result/countdownChip';
import { RezUrideResultView } from '#game/result/RezUrideResultView';
import { COLUMNS } from '#game/result/roundRow';

export const pictures = ['table', 'cards', 'faces'];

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
          (view.scoreList = make(ScrollView, { width: 328, height: 330, y: -16 })),
          picture('kit/fade', { width: 328, height: 24, y: -169, angle: 180, color: 0x24135a }),
        )),
      ],
      buttons: [view.closeBtn],
    }).add(view.tabs)),
  ];
});
