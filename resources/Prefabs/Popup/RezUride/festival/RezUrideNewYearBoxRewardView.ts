import { boxReward } from './ranks/boxReward';
import { newYear, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['store', 'prizes', getBackgroundPictureName(newYear)];
export const skeletons = ['rocket-box', 'burst'];

export default boxReward(newYear);
