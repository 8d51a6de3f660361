import { prefab } from '#engine/prefab';
import { ChipsNotEnoughTwoItem } from '#store/notEnough/ChipsNotEnoughTwoItem';
import { notEnoughPopup } from './store/notEnough';

export const pictures = ['lobby', 'store'];

export default prefab(ChipsNotEnoughTwoItem, (view) => notEnoughPopup(view, 'coins'));
