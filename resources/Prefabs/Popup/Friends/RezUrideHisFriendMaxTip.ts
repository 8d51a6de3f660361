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
      (view.contentLabel = message('This player has reached the friend limit and cannot accept more.')),
    ],
    buttons: [button('green', 'BACK TO GAME', {}, () => view.onCloseBtnClk())],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
