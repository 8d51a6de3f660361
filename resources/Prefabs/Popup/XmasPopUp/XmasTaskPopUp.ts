import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { QUIT_PRICE, XmasTaskPopUp } from '#older/quests/XmasTaskPopUp';
import { XmasTaskPopUpSubTask } from '#older/quests/XmasTaskPopUpSubTask';
import { button } from '#framework/pieces/buttons';
import { money } from '#framework/pieces/money';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { taskRows } from '../FlowerEvent/taskRow';
import { rewardBox } from './rewardBox';

export const pictures = ['store', 'prizes', 'outfits', 'icons'];

const FOOT = -224;

export default prefab(XmasTaskPopUp, (view) => {
  view.arrSubTask = taskRows(XmasTaskPopUpSubTask, 5, true, 150);
  for (const row of view.arrSubTask)
    row.node.add((row.stateUnOpen = text('Unopened', 'label', { x: 196, ink: 'second' }).node));
  view.btnStart = button('green', 'Start Task', { y: FOOT, width: 240 }, () => view.onBtnStartClk());
  view.btnClaim = button('gold', 'Claim Reward', { y: FOOT, width: 240 }, () => view.onBtnClaimClk());
  view.btnQuit = button('red', 'Quit Task', { y: FOOT, width: 240 }, () => view.onBtnQuitClk());
  view.btnQuit.node.add(money('gem-stone', QUIT_PRICE, { x: 160 }));
  view.btnPay = button('green', '', { y: -30, width: 180 }, () => view.onBtnPayClk());
  const window = popupWindow({
    ...{ width: 928, height: 552, title: text('Complete all the tasks to claim rewards', 'title') },
    onClose: () => view.onCloseBtnClk(),
  });
  window.add(
    ...view.arrSubTask,
    (view.reward = rewardBox({ x: -300, y: 110 })),
    (view.lblProgress = text('', 'bigNumber', { x: -300, y: 10 })),
    (view.payPanel = new Node(
      { x: -300, y: -90 },
      text('Complete all tasks immediately', 'label', { y: 6, anchorY: 0, wrap: 220 }),
      view.btnPay,
    )),
    view.btnStart,
    view.btnClaim,
    view.btnQuit,
    (view.lblTaskTip = text('Claimed other task', 'name', { y: FOOT })),
    button('violet', 'Back', { x: -360, y: FOOT, size: 'small' }, () => view.onBtnBackClk()),
  );
  return [(view.blackBg = dimmer()), (view.popupBg = new Node({}, window))];
});
