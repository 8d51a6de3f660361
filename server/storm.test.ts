import { expect, test } from 'vitest';
import { playStormyGames } from './testing/stormyGames';
import { giveInStorms } from './testing/giveInStorms';
import { playStormyTournaments } from './testing/stormyTournaments';

test('whatever breaks off, players come back and coins add up', async () => {
  const { won, ...met } = await playStormyGames(1, 6);
  expect(Math.min(won, ...Object.values(met)), 'all troubles came, and games were played').toBeGreaterThan(0);
});

test('nor does a fee or a prize get lost', async () => {
  const met = await playStormyTournaments(2, 10);
  expect(Math.min(...Object.values(met)), 'all troubles came, and prizes were paid').toBeGreaterThan(0);
});

test('every gift that is paid for comes, and no other', async () => {
  const met = await giveInStorms(3, 40);
  expect(Math.min(...Object.values(met)), 'all troubles came, and gifts were sent').toBeGreaterThan(0);
});
