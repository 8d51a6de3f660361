import { prefab } from '#engine/prefab';
import { GuideTipPopup } from '#game/tutorial/GuideTipPopup';
import { guideTip, robotSpeech } from './guideTip';

export { pictures } from './guideTip';

export default prefab(GuideTipPopup, (view) => guideTip(view, robotSpeech(view, { y: 265 })));
