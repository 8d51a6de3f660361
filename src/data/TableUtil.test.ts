import { expect, it } from 'vitest';
import { table } from './TableUtil';

it.each([
  [{ 1: 'a', 2: 'b', 3: 'c' }, 2, { 1: 'a', 2: 'c' }],
  [{ 0: 'a', 1: 'b', 2: 'c' }, 1, { 0: 'a', 1: 'c' }],
  [['a', 'b', 'c'], 1, ['a', 'c']],
  [{ 1: 'a' }, 5, { 1: 'a' }],
  [{ 1: 'a', 2: 'b' }, 2, { 1: 'a' }],
])('table.remove deletes only the entry with the given key from %j', (list, key, expected) => {
  table.remove(list as string[], key);
  expect(list).toEqual(expected);
});

it('table functions treat an object with the keys 1, 2 and 3 as a list', () => {
  const list = { 3: 'c', 1: 'a', 2: 'b' };
  expect(table.createToArray(list)).toEqual(['a', 'b', 'c']);
  table.insert(list, 2, 'x');
  table.sort(list, (a, b) => a > b);
  expect(list).toEqual({ 1: 'x', 2: 'c', 3: 'b', 4: 'a' });
});
