import { boxReward } from './ranks/boxReward';
import { arena, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', getBackgroundPictureName(arena)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(arena);
