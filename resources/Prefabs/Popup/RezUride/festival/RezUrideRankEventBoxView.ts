import { boxView } from './ranks/boxView';
import { arena, landscape } from './ranks/rankLooks';

export const pictures = ['icons', landscape(arena)];
export const skeletons = ['rocket-box'];

export default boxView(arena);
