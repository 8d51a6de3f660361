import { expect, it } from 'vitest';
import { table } from '#data/TableUtil';
import { chooseOffers } from './chooseOffers';

const list = (rows: readonly (readonly [key: number, ...offers: number[]])[]) =>
  table.createFromArray(rows.map(([key, ...offers]) => ({ key, valueList: table.createFromArray(offers) })));

const config = {
  levelGoodList: list([
    [5, 1, 2],
    [10, 1, 2, 3],
  ]),
  vPointGoodList: list([
    [30, 1, 2],
    [500, 2, 3],
  ]),
  chipsGoodList: list([
    [1_000_000, 1],
    [50_000, 2],
  ]),
  goldPromotionBoxInfoMsg: {},
};

it.each([
  ['a level with a row of its own', { level: 5, vipPoints: 0, coins: 0 }, [2, 1]],
  ['a level between two rows', { level: 7, vipPoints: 0, coins: 0 }, []],
  ['a level beyond the last row', { level: 30, vipPoints: 0, coins: 0 }, [2, 1]],
  ['somebody who has bought before', { level: 10, vipPoints: 30, coins: 0 }, [3, 2]],
  ['somebody who has bought more than any row', { level: 10, vipPoints: 500, coins: 0 }, [3, 2, 1]],
  ['the rich, who see only the largest', { level: 10, vipPoints: 500, coins: 1_000_000 }, [3]],
])('offers what suits %s', (_, buyer, offers) => {
  expect(chooseOffers(config, buyer)).toEqual(offers);
});
