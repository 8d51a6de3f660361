import { prefab } from '#engine/prefab';
import { RezUrideValentine2023RewardView } from '#events/festival/valentine/RezUrideValentine2023RewardView';
import { boxRow, pictures as shared } from './boxes';

export const pictures = [...shared, 'store', 'prizes', 'valentine'];
export const skeletons = ['heart-gift'];

const heart = { skeleton: 'heart-gift', shut: 'lihe', opening: 'baozha', scale: 1.06 };

export default prefab(RezUrideValentine2023RewardView, (view) =>
  boxRow(view, 'Pick a gift box!', [heart, heart, heart, heart]),
);
