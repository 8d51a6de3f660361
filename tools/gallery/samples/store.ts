import { PacksPage } from '#store/PacksPage';
import type { RezUrideStore } from '#store/RezUrideStore';
import type { Sample, Samples } from '../sample';

/** What diamonds buy: number, kind, days and price. */
const OFFERS = [
  [1, 1, 3, 30],
  [2, 1, 7, 70],
  [3, 1, 30, 250],
  [4, 2, 7, 30],
  [5, 2, 30, 70],
  [6, 2, -1, 300],
  [9, 5, 1, 30],
  [10, 5, 7, 210],
];

const vip: Sample = {
  player: ({ trProfile }) =>
    Object.assign(trProfile, { vip: 3, nChips: 1_284_500, nGems: 620, autoSortCloseTime: -1 }),
  before: [
    ['exhangelist', { list: OFFERS.map(([id, type, time, amount]) => ({ id, type, time, amount })) }],
    ['vipconfig', { levels: [{ level: 3, paid: 500, point: 500, buying: 15 }] }],
  ],
};

export default {
  STORE: vip,
  'STORE (new player)': {},
  'STORE (diamonds)': { ...vip, act: (store: RezUrideStore) => store.openPageByIndex(1) },
  'STORE (items)': { ...vip, act: (store: RezUrideStore) => store.openPageByIndex(2) },
  'STORE (video)': {
    ...vip,
    act(store: RezUrideStore) {
      const [page] = store.node.getComponentsBelow(PacksPage);
      page!.hasVideo = true;
      page!.fill();
    },
  },
} satisfies Samples;
