import { boxView } from './ranks/boxView';
import { arena, landscape } from './ranks/looks';

export const pictures = ['icons', landscape(arena)];
export const skeletons = ['rocket-box'];

export default boxView(arena);
