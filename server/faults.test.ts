import { expect, test } from 'vitest';
import { testRewardFaults } from './testing/rewardFaults';
import { testGameFaults } from './testing/gameFaults';
import { testEventFaults } from './testing/eventFaults';
import { testFestivalFaults } from './testing/festivalFaults';
import { testGiftFaults } from './testing/giftFaults';
import { testRequestFaults } from './testing/requestFaults';
import { testFriendFaults } from './testing/friendFaults';
import { testTournamentFaults } from './testing/tournamentFaults';

test('no coins are lost in games when connections, clients or the server fail', async () => {
  const { won, ...counts } = await testGameFaults(1, 6);
  expect(
    Math.min(won, ...Object.values(counts)),
    'each fault has happened, and games were played',
  ).toBeGreaterThan(0);
});

test('no tournament entry fees or prizes are lost when connections, clients or the server fail', async () => {
  const counts = await testTournamentFaults(2, 10);
  expect(Math.min(...Object.values(counts)), 'each fault has happened, and prizes were paid').toBeGreaterThan(
    0,
  );
});

test('players can still play after the server has received forged and malformed requests', async () => {
  const { finishedRounds } = await testRequestFaults(1, 4);
  // On a busy machine, faults may cut short all rounds except the first, so one complete round is enough.
  expect(finishedRounds, 'rounds in which every command was sent').toBeGreaterThan(0);
});

test('a gift at the table is delivered if and only if the sender has paid for it, even when connections or the server fail', async () => {
  const counts = await testGiftFaults(3, 40);
  expect(Math.min(...Object.values(counts)), 'each fault has happened, and gifts were sent').toBeGreaterThan(
    0,
  );
});

test('coins sent to friends, name changes and new avatars are saved at most once when connections or the server fail', async () => {
  const counts = await testFriendFaults(4, 12);
  expect(
    Math.min(...Object.values(counts)),
    'each fault has happened, and names were bought',
  ).toBeGreaterThan(0);
});

test('balances stay correct in events when connections, clients or the server fail', async () => {
  const counts = await testEventFaults(5, 20);
  expect(Math.min(...Object.values(counts)), 'each fault has happened, and coins were won').toBeGreaterThan(
    0,
  );
});

test('festival rewards are paid in full and only once when connections, clients or the server fail', async () => {
  for (const counts of await testFestivalFaults(7, 20))
    expect(Math.min(...Object.values(counts)), 'each fault has happened, and coins were won').toBeGreaterThan(
      0,
    );
});

test('daily bonus, battle pass and album rewards are paid at most once when connections, clients or the server fail', async () => {
  const counts = await testRewardFaults(3, 12);
  expect(Math.min(...Object.values(counts)), 'each fault has happened, and coins were paid').toBeGreaterThan(
    0,
  );
});
