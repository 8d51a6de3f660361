import { rankList } from './ranks/rankList';
import { arena, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['icons', 'avatars', 'ranks', getBackgroundPictureName(arena)];
export const skeletons = ['rocket-box'];

export default rankList(arena);
