import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from './message';
import { RezUrideLeaveTableTip } from './RezUrideLeaveTableTip';

const QUESTION = 'Are you sure you want to leave the table? If you leave, you will lose the game and the';

/** The tip speaks of the currency that the table plays for. */
export const leaveTip = (currency: 'coins' | 'tokens') =>
  prefab(RezUrideLeaveTableTip, (view) => [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 540,
      height: 340,
      title: text('Leave Table', 'title'),
      content: [
        sign('icon/coin'),
        (view.contentLabel = message(`${QUESTION} ${currency} you bet.`)),
        (view.contentLabel2 = message(`${QUESTION} ${currency} of 125*point value.`)),
      ],
      buttons: [
        button('red', 'Leave Table', {}, () => view.onBtnLeaveClicked()),
        button('green', 'Back to Game', {}, () => view.onCloseBtnClk()),
      ],
      onClose: () => view.onCloseBtnClk(),
    })),
  ]);
