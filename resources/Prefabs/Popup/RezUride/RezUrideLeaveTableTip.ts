import { leaveTip } from '#game/popups/leaveTip';

export default leaveTip('coins you bet', 'coins of 125*point value');
