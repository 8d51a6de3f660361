import { startServer } from '../start';
import { Guest } from './Guest';

const LOWEST = 500;

/** So many search in the same moment, each for the one rival who wishes his stake. Answers after how many milliseconds the last pair has met. */
export async function pairAtOnce(pairs: number) {
  const server = await startServer({ port: 0 });
  // Those who wish the same come far apart, so that at times half of them wait.
  const guests = Array.from({ length: 2 * pairs }, (_, number) => ({
    guest: new Guest(`guest ${number}`, server.port),
    bet: LOWEST + (number % pairs),
  }));
  for (const { guest } of guests) await guest.enter();
  const met = Promise.all(guests.map(({ guest }) => guest.next('starttime')));
  const begin = performance.now();
  for (const { guest, bet } of guests)
    guest.send('ginmatch', { gtype: 1, rtype: 1, manual: true, score: 10, bet, roomLv: 1 });
  await met;
  const taken = performance.now() - begin;
  for (const { guest } of guests) await guest.quit();
  await server.close();
  return taken;
}
