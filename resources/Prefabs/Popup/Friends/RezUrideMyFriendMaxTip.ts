import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from '#game/popups/message';
import { AddFriendTip } from '#social/friends/AddFriendTip';

export default prefab(AddFriendTip, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: text('FRIEND LIMIT REACHED', 'title'),
    content: [
      sign('glyph/person', 64),
      (view.contentLabel = message(
        'Sorry, you failed to send friend request because you have reached the maximum friend limit.',
      )),
    ],
    buttons: [
      button('violet', 'CANCEL', {}, () => view.onCloseBtnClk()),
      button('green', 'GO TO REMOVE', {}, () => view.onGoToRemoveBtnClk()),
    ],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
