import { expect, test } from 'vitest';
import { BlockingTextManager } from './BlockingTextManager';

const filter = new BlockingTextManager(['darn', 'Darn it', 'heck', '$nap']);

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
])('the word filter turns "%s" into "%s"', (typed, shown) => {
  expect(filter.replaceSensitiveWord(typed)).toBe(shown);
});
