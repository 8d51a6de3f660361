import { boxView } from './ranks/boxView';
import { newYear, landscape } from './ranks/rankLooks';

export const pictures = ['icons', landscape(newYear)];
export const skeletons = ['rocket-box'];

export default boxView(newYear);
