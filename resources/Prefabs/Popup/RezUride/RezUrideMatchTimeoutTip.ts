import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from '#game/popups/message';
import { RezUrideMatchTimeoutTip } from '#lobby/match/RezUrideMatchTimeoutTip';

export default prefab(RezUrideMatchTimeoutTip, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 360,
    title: text('MATCH TIMEOUT', 'title'),
    content: [
      sign('glyph/search', 64),
      message(
        'No matching rival is found currently. Please change your bet or start quickly with default condition.',
      ),
    ],
    buttons: [
      button('violet', 'CREATE AGAIN', {}, () => view.onBtnCancelClicked()),
      button('green', 'QUICK START', {}, () => view.onBtnQuickClicked()),
    ],
  })),
]);
