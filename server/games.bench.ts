import { bench } from 'vitest';
import { createRandom } from '#game/hand/testCards';
import { GAME_TYPE } from '#game/table/variants';
import { startServer } from './start';
import { Guest } from './testing/Guest';
import { FAST, playGame } from './testing/playGame';

const GAMES = 200;
const TABLES = 8;
const SECONDS_AT_MOST = 60;

/** Guests play one game after the other at several tables, each with all variants. */
async function playAll() {
  const server = await startServer({ port: 0, times: FAST });
  const begin = performance.now();
  await Promise.all(
    Array.from({ length: TABLES }, async (_, table) => {
      const guests = [new Guest(`a${table}`, server.port), new Guest(`b${table}`, server.port)] as const;
      for (const guest of guests) await guest.enter();
      const random = createRandom(table + 1);
      for (let game = 0; game < GAMES / TABLES; game++) {
        // Targets of their own keep the tables apart.
        await playGame(guests, Object.values(GAME_TYPE)[game % 3]!, 10 + table, random);
        for (const guest of guests) await guest.leave();
      }
    }),
  );
  const seconds = (performance.now() - begin) / 1000;
  await server.close();
  if (seconds > SECONDS_AT_MOST) throw new Error(`${GAMES} games took ${seconds} s`);
}

bench(`${GAMES} games over the wire, in less than ${SECONDS_AT_MOST} s`, playAll, {
  iterations: 1,
  warmupIterations: 0,
  time: 0,
  warmupTime: 0,
  throws: true,
});
