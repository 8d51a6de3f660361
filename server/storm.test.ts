import { expect, test } from 'vitest';
import { playStormyGames } from './testing/stormyGames';

test('whatever breaks off, players come back and coins add up', async () => {
  const { won, ...met } = await playStormyGames(1, 6);
  expect(Math.min(won, ...Object.values(met)), 'all troubles came, and games were played').toBeGreaterThan(0);
});
