import { prefab } from '#engine/prefab';
import { RezUrideBuyPrivateView } from '#store/timed/RezUrideBuyPrivateView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyPrivateView, (view) =>
  timedOffers(view, {
    description: 'Unlock private table to enjoy extra fun!',
  }),
);
