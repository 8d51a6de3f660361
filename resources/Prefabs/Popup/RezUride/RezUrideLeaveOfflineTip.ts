import { leaveTip } from '#game/popups/leaveTip';

export const pictures = ['table'];

export default leaveTip('token', 'tokens you bet');
