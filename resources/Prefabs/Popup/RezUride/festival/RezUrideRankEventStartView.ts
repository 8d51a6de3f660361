import { pictures as shared } from './poster';
import { startPoster } from './ranks/start';
import { arena, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = [...shared, 'poster-arena', 'ranks', getBackgroundPictureName(arena)];
export const skeletons = ['rocket-box'];

export default startPoster(arena);
