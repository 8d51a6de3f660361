import { rankList } from './ranks/rankList';
import { newYear, landscape } from './ranks/looks';

export const pictures = ['icons', 'avatars', 'ranks', landscape(newYear)];
export const skeletons = ['rocket-box'];

export default rankList(newYear);
