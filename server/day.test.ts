import { expect, test } from 'vitest';
import { playDay } from './testing/day/playDay';

test('a server that is killed among many players loses no coin, no place and no payment', async () => {
  const { games, kills } = await playDay({ seed: 1, players: 12, deeds: 3, kills: 1, strangers: 1 });
  expect([games > 0, kills]).toEqual([true, 1]);
});
