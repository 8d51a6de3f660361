import { GameData } from '#data/GameData';

/** What diamonds buy for some days, by the server's numbers. */
export const TIMED_KINDS = {
  1: { name: 'PRIVATE TABLE', picture: 'prize/private-table' },
  2: { name: 'AUTO SORT', picture: 'prize/auto-sort' },
  5: { name: 'DISCARD READER', picture: 'prize/discard-reader' },
} as const;

/** The server's numbers, in the order of the store's page. */
const EXCHANGES = [1, 2, 3, 10, 4, 5, 6, 9];

const inDays = (count: number) => (count < 0 ? 'Lifetime' : count === 1 ? '1 Day' : `${count} Days`);

/** In the order of the store's page. Each price stands until the server has named one. */
export const timedGoods = GameData.storeItemsPageDetails.map(({ type, count, price }, index) => ({
  type,
  price,
  time: inDays(count),
  isForLife: count < 0,
  exchangeId: EXCHANGES[index]!,
}));
