import { headIcon } from '#core/faces/FacebookIcon';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { AddFriendTip } from '#social/friends/AddFriendTip';

export const pictures = ['avatars'];

export default prefab(AddFriendTip, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 360,
    title: text('REMOVE FRIEND', 'title'),
    content: [
      (view.facebookIcon = headIcon({ x: -178, y: 16, size: 104 })),
      (view.nameLabel = text('', 'name', { x: -178, y: -56, room: 130 })),
      (view.contentLabel = text('Are you sure you want to remove the player from your friend list?', 'body', {
        x: -100,
        wrap: 336,
        align: 'left',
      })),
    ],
    buttons: [
      button('red', 'REMOVE', {}, () => view.onRemoveBtnClk()),
      button('green', 'CANCEL', {}, () => view.onCloseBtnClk()),
    ],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
