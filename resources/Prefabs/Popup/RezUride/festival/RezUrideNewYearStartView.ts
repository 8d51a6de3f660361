import { pictures as shared } from './poster';
import { startPoster } from './ranks/start';
import { newYear, getBackgroundPictureName } from './ranks/rankLooks';

export const pictures = [...shared, 'poster-new-year', 'ranks', getBackgroundPictureName(newYear)];
export const skeletons = ['rocket-box'];

export default startPoster(newYear);
