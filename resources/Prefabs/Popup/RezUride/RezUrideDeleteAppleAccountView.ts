import { RezUrideDeleteAppleAccountView } from '#core/account/RezUrideDeleteAppleAccountView';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { textField } from '#framework/pieces/textField';
import { dimmer, popupWindow } from '#framework/pieces/windows';

const WIDTH = 440;

export default prefab(RezUrideDeleteAppleAccountView, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 370,
    title: text('Delete Account?', 'title'),
    content: [
      text('Are you sure to delete your account?', 'body', { y: 72 }),
      (view.idField = textField({ width: WIDTH, placeholder: 'Plase enter your ID', y: 20 })),
      text('Enter your User ID above to complete account deletion.', 'second', { y: -28 }),
      (view.tipLabel = text('', 'label', { y: -66, ink: 'bad', room: WIDTH })),
    ],
    buttons: [
      (view.deleteBtn = button('red', 'DELETE', {}, () => view.onDeleteBtnClk())),
      button('green', 'CANCEL', {}, () => view.onCloseBtnClk()),
    ],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
