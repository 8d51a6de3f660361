import { leaveTip } from '#game/popups/leaveTip';

export default leaveTip('tokens you bet');
