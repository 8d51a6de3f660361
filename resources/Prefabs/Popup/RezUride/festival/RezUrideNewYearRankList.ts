import { rankList } from './ranks/rankList';
import { newYear, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', getBackgroundPictureName(newYear)];
export const skeletons = ['rocket-box'];

export default rankList(newYear);
