import { button } from '#framework/pieces/buttons';
import { limitTip } from '#social/friends/limitTip';

export default limitTip('This player has reached the friend limit and cannot accept more.', (view) => [
  button('green', 'BACK TO GAME', {}, () => view.onCloseBtnClk()),
]);
