import { rankList } from './ranks/rankList';
import { newYear, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', getBackgroundPicture(newYear)];
export const skeletons = ['rocket-box'];

export default rankList(newYear);
