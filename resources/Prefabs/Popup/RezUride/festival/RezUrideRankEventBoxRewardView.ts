import { boxReward } from './ranks/boxReward';
import { arena, landscape } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', landscape(arena)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(arena);
