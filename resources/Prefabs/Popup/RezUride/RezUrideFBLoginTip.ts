import { RezUrideFBLoginTip } from '#core/account/RezUrideFBLoginTip';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { message, sign } from '#game/popups/message';

export default prefab(RezUrideFBLoginTip, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: text('Free Coins', 'title'),
    content: [
      sign('icon/coin'),
      message('Log in with Facebook to get free coins, find friends and keep your progress safe.'),
    ],
    buttons: [button('green', 'GET COINS', {}, () => view.onLoginBtnClk())],
    onClose: () => view.onCloseBtnClk(),
  })),
]);
