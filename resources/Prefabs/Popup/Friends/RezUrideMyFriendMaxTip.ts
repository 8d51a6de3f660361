import { button } from '#framework/pieces/buttons';
import { friendLimitTip } from '#social/friends/friendLimitTip';

export default friendLimitTip(
  'Sorry, you failed to send friend request because you have reached the maximum friend limit.',
  (view) => [
    button('violet', 'CANCEL', {}, () => view.onCloseBtnClk()),
    button('violet', 'OK', {}, () => view.onCloseBtnClk()),
    button('green', 'GO TO REMOVE', {}, () => view.onGoToRemoveBtnClk()),
  ],
);
