import { prefab } from '#engine/prefab';
import { GuideTipPopup } from '#game/tutorial/GuideTipPopup';
import { guideTip, speech } from './guideTip';

export { pictures } from './guideTip';

export default prefab(GuideTipPopup, (view) => guideTip(view, speech(view, { y: 265 })));
