import { prefab } from '#engine/prefab';
import { RezUrideBuyAutoSortView } from '#store/timed/RezUrideBuyAutoSortView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyAutoSortView, (view) =>
  timedOffers(view, {
    description: 'Auto Sort can help minimize your deadwood and win easier!\nUnlock now to try it out!',
  }),
);
