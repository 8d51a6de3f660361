import { boxReward } from './ranks/boxReward';
import { newYear, landscape } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', landscape(newYear)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(newYear);
