import { boxReward } from './ranks/boxReward';
import { newYear, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', getBackgroundPicture(newYear)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(newYear);
