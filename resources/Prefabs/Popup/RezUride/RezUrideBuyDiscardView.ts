import { prefab } from '#engine/prefab';
import { RezUrideBuyDiscardView } from '#store/timed/RezUrideBuyDiscardView';
import { timedOffers } from './store/timedOffers';

export const pictures = ['lobby', 'prizes'];

export default prefab(RezUrideBuyDiscardView, (view) =>
  timedOffers(view, {
    title: 'DISCARD READER',
    line: "Discard Recorder helps you to know the cards in Discard Pile!\nLet's give it a try!",
    picture: 'prize/discard-reader',
    offers: [
      { exchangeId: 9, time: '1 Day', price: 30 },
      { exchangeId: 10, time: '7 Days', price: 210 },
    ],
    hasOwnVideo: true,
  }),
);
