import { boxReward } from './ranks/boxReward';
import { arena, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', getBackgroundPicture(arena)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(arena);
