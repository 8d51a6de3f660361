import { button } from '#framework/pieces/buttons';
import { friendLimitTip } from '#social/friends/friendLimitTip';

export default friendLimitTip('This player has reached the friend limit and cannot accept more.', (view) => [
  button('green', 'BACK TO GAME', {}, () => view.onCloseBtnClk()),
]);
