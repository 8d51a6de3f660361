import { boxView } from './ranks/boxView';
import { arena, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = ['icons', getBackgroundPictureName(arena)];
export const skeletons = ['rocket-box'];

export default boxView(arena);
