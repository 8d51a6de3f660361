import { leaveTip } from '#game/popups/leaveTip';

export const skeletons = ['heart'];

export default leaveTip('coin', 'coins you bet', 'coins of 125*point value');
