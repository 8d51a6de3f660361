import { rankReward } from './ranks/rankReward';
import { arena } from './ranks/rankLooks';

export const pictures = ['icons', 'store', 'ranks'];
export const skeletons = ['burst'];

export default rankReward(arena);
