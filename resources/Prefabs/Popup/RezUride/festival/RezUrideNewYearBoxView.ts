import { boxView } from './ranks/boxView';
import { newYear, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['icons', getBackgroundPicture(newYear)];
export const skeletons = ['rocket-box'];

export default boxView(newYear);
