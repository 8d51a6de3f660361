import { prefab } from '#engine/prefab';
import { GuideTipPopup } from '#game/tutorial/GuideTipPopup';
import { explanation } from './explanation';

export { pictures } from './guideTip';

export default prefab(GuideTipPopup, explanation);
