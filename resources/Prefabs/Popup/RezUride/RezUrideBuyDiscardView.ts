import { prefab } from '#engine/prefab';
import { RezUrideBuyDiscardView } from '#store/timed/RezUrideBuyDiscardView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyDiscardView, (view) =>
  timedOffers(view, {
    description: "Discard Recorder helps you to know the cards in Discard Pile!\nLet's give it a try!",
    hasOwnVideo: true,
  }),
);
