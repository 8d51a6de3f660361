import { prefab } from '#engine/prefab';
import { RezUrideMotherDayRewardView } from '#events/festival/mothersDay/RezUrideMotherDayRewardView';
import { boxes, pictures as shared } from './boxes';
import { pictures as events, prizePanel, skeletons as moved } from './stage';

export const pictures = [...shared, ...events];
export const skeletons = [...moved, 'gift-boxes'];

const looks = ['GREEN', 'BULE', 'RED', 'PURSE'].map((shut) => ({
  ...{ skeleton: 'gift-boxes', shut, opening: `${shut}2` },
  ...{ foot: -70, scale: 1.15 },
}));

export default prefab(RezUrideMotherDayRewardView, (view) =>
  boxes(view, 'Pick a gift box!', looks, (view.bigWinPanel = prizePanel())),
);
