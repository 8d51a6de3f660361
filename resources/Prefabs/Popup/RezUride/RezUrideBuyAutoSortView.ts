import { prefab } from '#engine/prefab';
import { RezUrideBuyAutoSortView } from '#store/timed/RezUrideBuyAutoSortView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyAutoSortView, (view) =>
  timedOffers(view, {
    title: 'AUTO SORT',
    line: 'Auto Sort can help minimize your deadwood and win easier!\nUnlock now to try it out!',
    picture: 'prize/auto-sort',
    offers: [
      { exchangeId: 4, time: '7 Days', price: 30 },
      { exchangeId: 5, time: '30 Days', price: 70 },
      { exchangeId: 6, time: 'Lifetime', price: 300 },
    ],
  }),
);
