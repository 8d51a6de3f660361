import { boxView } from './ranks/boxView';
import { newYear, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['icons', getBackgroundPictureName(newYear)];
export const skeletons = ['rocket-box'];

export default boxView(newYear);
