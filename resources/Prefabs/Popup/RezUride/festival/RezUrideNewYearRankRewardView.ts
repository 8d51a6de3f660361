import { rankReward } from './ranks/rankReward';
import { newYear } from './ranks/rankLooks';

export const pictures = ['icons', 'store', 'ranks'];
export const skeletons = ['burst'];

export default rankReward(newYear);
