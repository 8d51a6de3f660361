import { PacksPage } from '#store/PacksPage';
import type { RezUrideStore } from '#store/RezUrideStore';
import type { Sample, Samples } from '../sample';
import { diamondOffers } from './offers';

const vip: Sample = {
  player: ({ trProfile }) =>
    Object.assign(trProfile, { vip: 3, nChips: 1_284_500, nGems: 620, autoSortCloseTime: -1 }),
  messagesBefore: [
    diamondOffers,
    ['vipconfig', { levels: [{ level: 3, paid: 500, point: 500, buying: 15 }] }],
  ],
};

export default {
  STORE: vip,
  'STORE (new player)': {},
  'STORE (diamonds)': { ...vip, afterOpening: (store: RezUrideStore) => store.openPageByIndex(1) },
  'STORE (items)': { ...vip, afterOpening: (store: RezUrideStore) => store.openPageByIndex(2) },
  'STORE (video)': {
    ...vip,
    afterOpening(store: RezUrideStore) {
      const [page] = store.node.getComponentsBelow(PacksPage);
      page!.hasFreeCard = true;
      page!.updateCards();
    },
  },
} satisfies Samples;
