import { pictures as shared } from './poster';
import { start } from './ranks/start';
import { arena, landscape } from './ranks/looks';

export const pictures = [...shared, 'poster-arena', 'ranks', landscape(arena)];
export const skeletons = ['rocket-box'];

export default start(arena);
