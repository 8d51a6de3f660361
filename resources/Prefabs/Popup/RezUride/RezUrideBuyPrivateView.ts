import { prefab } from '#engine/prefab';
import { RezUrideBuyPrivateView } from '#store/timed/RezUrideBuyPrivateView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyPrivateView, (view) =>
  timedOffers(view, {
    title: 'PRIVATE TABLE',
    line: 'Unlock private table to enjoy extra fun!',
    picture: 'prize/private-table',
    offers: [
      { exchangeId: 1, time: '3 Days', price: 30 },
      { exchangeId: 2, time: '7 Days', price: 70 },
      { exchangeId: 3, time: '30 Days', price: 250 },
    ],
  }),
);
