import { expect, test } from 'vitest';
import { WordFilter } from './WordFilter';

const filter = new WordFilter(['darn', 'Darn it', 'heck', '$nap']);

test.each([
  ['', ''],
  ['darn', '**'],
  ['Oh DARN, Sir', 'Oh **, Sir'],
  ['darn it all', '** all'],
  ['darn item', '** item'],
  ['darn heck', '** **'],
  ['heck2', '**2'],
  ['heckler and check', 'heckler and check'],
  ['hecks, heck!', 'hecks, **!'],
  ['heck$nap', '****'],
  ['İ heck 🙂', 'İ ** 🙂'],
])('"%s" is shown as "%s"', (typed, shown) => {
  expect(filter.replace(typed)).toBe(shown);
});
