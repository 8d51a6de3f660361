import { leaveTip } from '#game/popups/leaveTip';

export const pictures = ['table'];

export default leaveTip('coins you bet', 'coins of 125*point value');
