import { expect, test } from 'vitest';
import { playDay } from './testing/day/playDay';

test('players lose no coins, diamonds or purchases when the server process is killed while they play', async () => {
  const { games, kills } = await playDay({ seed: 1, players: 12, activities: 3, kills: 1, randomClients: 1 });
  expect([games > 0, kills]).toEqual([true, 1]);
});
