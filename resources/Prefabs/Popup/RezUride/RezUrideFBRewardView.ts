import { prefab } from '#engine/prefab';
import { moving } from '#framework/pieces/moving';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer } from '#framework/pieces/windows';
import { FBRewardView } from '#older/rewards/FBRewardView';

export const pictures = ['store', 'lobby'];
export const skeletons = ['burst-congrats'];

/** Any tap beside it closes it. */
export default prefab(FBRewardView, (view) => [
  (view.blackBg = dimmer()),
  moving('burst-congrats', 'animation', { y: 60 }),
  picture('pile/coins-5', { y: 20 }),
  text('50000', 'bigNumber', { y: -110 }),
  text('Thanks for logging in with Facebook!\nInvite friends to play together!', 'body', { y: -184 }),
]);
