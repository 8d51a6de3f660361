import { prefab } from '#engine/prefab';
import { GuideTipPopup } from '#game/lesson/GuideTipPopup';
import { explanation } from './explanation';

export { pictures } from './guideTip';

export default prefab(GuideTipPopup, explanation);
