import { rankList } from './ranks/rankList';
import { arena, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', getBackgroundPicture(arena)];
export const skeletons = ['rocket-box'];

export default rankList(arena);
