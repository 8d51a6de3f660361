import { ConnectionLost } from '#core/connection/ConnectionLost';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { message, sign } from '#framework/pieces/message';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';

export const pictures = ['table'];

export default prefab(ConnectionLost, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: (view.labelTitle = text('', 'title')),
    content: [sign('signal/lost'), (view.labelContent = message(''))],
    buttons: [button('green', 'Reconnect', {}, () => view.onReconnectBtnClk())],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
