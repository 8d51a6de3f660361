import { expect, it } from 'vitest';
import { table } from '#data/TableUtil';
import { chooseOffers } from './chooseOffers';

const createEntries = (rows: readonly (readonly [key: number, ...offers: number[]])[]) =>
  table.createFromArray(rows.map(([key, ...offers]) => ({ key, valueList: table.createFromArray(offers) })));

const config = {
  levelGoodList: createEntries([
    [5, 1, 2],
    [10, 1, 2, 3],
  ]),
  vPointGoodList: createEntries([
    [30, 1, 2],
    [500, 2, 3],
  ]),
  chipsGoodList: createEntries([
    [1_000_000, 1],
    [50_000, 2],
  ]),
  goldPromotionBoxInfoMsg: {},
};

it.each([
  ['a player whose level is in the list', { level: 5, vipPoints: 0, coins: 0 }, [2, 1]],
  ['a player whose level is between two entries of the list', { level: 7, vipPoints: 0, coins: 0 }, []],
  ['a player whose level is after the last entry of the list', { level: 30, vipPoints: 0, coins: 0 }, [2, 1]],
  ['a player with VIP points', { level: 10, vipPoints: 30, coins: 0 }, [3, 2]],
  ['a player with more VIP points than the list covers', { level: 10, vipPoints: 500, coins: 0 }, [3, 2, 1]],
  ['a rich player, who gets only the largest offer', { level: 10, vipPoints: 500, coins: 1_000_000 }, [3]],
])('chooses the special offers for %s', (_, buyer, offers) => {
  expect(chooseOffers(config, buyer)).toEqual(offers);
});
