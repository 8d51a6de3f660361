import { boxView } from './ranks/boxView';
import { arena, getBackgroundPicture } from './ranks/rankLooks';

export const pictures = ['icons', getBackgroundPicture(arena)];
export const skeletons = ['rocket-box'];

export default boxView(arena);
