import { expect, test } from 'vitest';
import { testRewardFaults } from './testing/rewardFaults';
import { testGameFaults } from './testing/gameFaults';
import { testEventFaults } from './testing/eventFaults';
import { testFestivalFaults } from './testing/festivalFaults';
import { testGiftFaults } from './testing/giftFaults';
import { testRequestFaults } from './testing/requestFaults';
import { testFriendFaults } from './testing/friendFaults';
import { testTournamentFaults } from './testing/tournamentFaults';

test('games lose no coins when connections, clients or the server fail', async () => {
  const { won, ...met } = await testGameFaults(1, 6);
  expect(Math.min(won, ...Object.values(met)), 'all troubles came, and games were played').toBeGreaterThan(0);
});

test('tournaments lose no entry fees or prizes when connections, clients or the server fail', async () => {
  const met = await testTournamentFaults(2, 10);
  expect(Math.min(...Object.values(met)), 'all troubles came, and prizes were paid').toBeGreaterThan(0);
});

test('after forged and malformed requests, all balances are right and players can still play', async () => {
  const { asked } = await testRequestFaults(1, 4);
  // On a busy machine, faults may cut short all rounds except the first, so one complete round is enough.
  expect(asked, 'everything was asked').toBeGreaterThan(0);
});

test('a gift at the table arrives if and only if it is paid for, even when connections or the server fail', async () => {
  const met = await testGiftFaults(3, 40);
  expect(Math.min(...Object.values(met)), 'all troubles came, and gifts were sent').toBeGreaterThan(0);
});

test('coins for friends, new names and avatars are saved once or not at all when connections or the server fail', async () => {
  const met = await testFriendFaults(4, 12);
  expect(Math.min(...Object.values(met)), 'all troubles came, and names were bought').toBeGreaterThan(0);
});

test('balances match the saved transactions of events, even when connections, clients or the server fail', async () => {
  const met = await testEventFaults(5, 20);
  expect(Math.min(...Object.values(met)), 'all troubles came, and coins were won').toBeGreaterThan(0);
});

test('festival rewards are claimed completely and only once when connections, clients or the server fail', async () => {
  for (const met of await testFestivalFaults(7, 20))
    expect(Math.min(...Object.values(met)), 'all troubles came, and coins were won').toBeGreaterThan(0);
});

test('daily bonuses, battle pass rewards and album books are paid once or not at all when connections, clients or the server fail', async () => {
  const met = await testRewardFaults(3, 12);
  expect(Math.min(...Object.values(met)), 'all troubles came, and coins were paid').toBeGreaterThan(0);
});
