import { rankList } from './ranks/rankList';
import { newYear, landscape } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', landscape(newYear)];
export const skeletons = ['rocket-box'];

export default rankList(newYear);
