import { rankList } from './ranks/rankList';
import { arena, landscape } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', landscape(arena)];
export const skeletons = ['rocket-box'];

export default rankList(arena);
