import { rankReward } from './ranks/rankReward';
import { arena } from './ranks/looks';

export const pictures = ['icons', 'store', 'ranks'];
export const skeletons = ['burst'];

export default rankReward(arena);
