import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from './message';
import { RezUrideLeaveTableTip } from './RezUrideLeaveTableTip';

const QUESTION = 'Are you sure you want to leave the table? If you leave, you will lose the game and the';

/** The tip says what is lost. A second stake is that of tables that play by the point. */
export const leaveTip = (stake: string, pointStake?: string) =>
  prefab(RezUrideLeaveTableTip, (view) => [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 540,
      height: 340,
      title: text('Leave Table', 'title'),
      content: [
        sign('icon/coin'),
        (view.contentLabel = message(`${QUESTION} ${stake}.`)),
        pointStake ? (view.contentLabel2 = message(`${QUESTION} ${pointStake}.`)) : null,
      ],
      buttons: [
        button('red', 'Leave Table', {}, () => view.onBtnLeaveClicked()),
        button('green', 'Back to Game', {}, () => view.onCloseBtnClk()),
      ],
      onClose: () => view.onCloseBtnClk(),
    })),
  ]);
