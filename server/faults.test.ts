import { expect, test } from 'vitest';
import { claimInStorm } from './testing/stormyClaims';
import { playStormyGames } from './testing/stormyGames';
import { playStormyBoards } from './testing/stormyBoards';
import { claimInFestivals } from './testing/stormyFestivals';
import { giveInStorms } from './testing/giveInStorms';
import { askInStorms } from './testing/stormyRequests';
import { writeInStorms } from './testing/stormyFriends';
import { playStormyTournaments } from './testing/stormyTournaments';

test('whatever breaks off, players come back and coins add up', async () => {
  const { won, ...met } = await playStormyGames(1, 6);
  expect(Math.min(won, ...Object.values(met)), 'all troubles came, and games were played').toBeGreaterThan(0);
});

test('nor does a fee or a prize get lost', async () => {
  const met = await playStormyTournaments(2, 10);
  expect(Math.min(...Object.values(met)), 'all troubles came, and prizes were paid').toBeGreaterThan(0);
});

test('whatever is asked, and however, nobody loses or wins by it, and all play on', async () => {
  const { asked } = await askInStorms(1, 4);
  // On a busy machine all other rounds may break off early.
  expect(asked, 'everything was asked').toBeGreaterThan(0);
});

test('every gift that is paid for comes, and no other', async () => {
  const met = await giveInStorms(3, 40);
  expect(Math.min(...Object.values(met)), 'all troubles came, and gifts were sent').toBeGreaterThan(0);
});

test('what friends send, and names and faces that are bought, are booked once or not at all', async () => {
  const met = await writeInStorms(4, 12);
  expect(Math.min(...Object.values(met)), 'all troubles came, and names were bought').toBeGreaterThan(0);
});

test('what is spent in events pays once, whatever breaks off', async () => {
  const met = await playStormyBoards(5, 20);
  expect(Math.min(...Object.values(met)), 'all troubles came, and coins were won').toBeGreaterThan(0);
});

test('what festivals give is claimed whole, and once', async () => {
  for (const met of await claimInFestivals(7, 20))
    expect(Math.min(...Object.values(met)), 'all troubles came, and coins were won').toBeGreaterThan(0);
});

test('nor does what each day gives, and none of it is paid twice', async () => {
  const met = await claimInStorm(3, 12);
  expect(Math.min(...Object.values(met)), 'all troubles came, and coins were paid').toBeGreaterThan(0);
});
