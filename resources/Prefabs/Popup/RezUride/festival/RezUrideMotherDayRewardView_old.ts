import { prefab } from '#engine/prefab';
import { RezUrideMotherDayOldRewardView } from '#events/festival/mothersDay/RezUrideMotherDayOldRewardView';
import { boxes, pictures as shared } from './boxes';
import { pictures as events, prizePanel, skeletons as moved } from './stage';

export const pictures = [...shared, ...events, 'flower-shop'];
export const skeletons = [...moved, 'gift-boxes'];

/** All have the colour of the box on the counter. */
const look = { skeleton: 'gift-boxes', shut: 'GREEN', opening: 'GREEN2', foot: -70, scale: 1.15 };

export default prefab(RezUrideMotherDayOldRewardView, (view) =>
  boxes(
    view,
    'Pick a gift box to get scissors or coins!',
    [look, look, look, look],
    (view.bigWinPanel = prizePanel()),
  ),
);
