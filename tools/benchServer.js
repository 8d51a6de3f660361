import { runnerImport } from 'vite';
import { compareWithBarePage, printTable } from './benchReport.js';

const loadTest = async (name) => (await runnerImport(`./server/testing/${name}.ts`)).module;

/** Runs a test with random steps. The printed seed identifies the run, so a failure can be repeated. */
async function runRandomTest(name, play) {
  const seed = Date.now() % 10_000;
  const title = `${name} (seed ${seed})`;
  try {
    await play(title, seed);
  } catch (error) {
    console.log(`✗ ${title}:`, error);
    process.exitCode = 1;
  }
}

/** Benchmarks that need no browser, by title. */
const BENCHMARKS = {
  async 'Games at the server, played by script'(title) {
    const games = 200;
    const measure = `s for ${games} games`;
    const { playMany } = await loadTest('playMany');
    const result = { [measure]: await playMany(games, 8) };
    compareWithBarePage(`${title} (8 tables, no waiting times)`, {}, result, { [measure]: 60 });
  },

  async "A move's way to the rival"(title, seconds) {
    const { timeMoves } = await loadTest('timeMoves');
    const times = await timeMoves(100, seconds);
    const at = (part) => times[Math.floor(part * times.length)];
    const result = { 'ms at the median': at(0.5), 'ms at the 99th percentile': at(0.99) };
    compareWithBarePage(`${title} (100 tables, ${times.length} moves)`, {}, result, {
      'ms at the median': null,
      'ms at the 99th percentile': 50,
    });
  },

  async 'What players send each other'(title) {
    const { timeTalk } = await loadTest('timeTalk');
    const times = await timeTalk(100);
    const result = { 'ms at the median': times[times.length >> 1], 'ms at most': times.at(-1) };
    compareWithBarePage(`${title} (100 tables, while somebody floods the server)`, {}, result, {
      'ms at the median': null,
      'ms at most': 200,
    });
  },

  async 'Searches at once'(title) {
    const { pairAtOnce } = await loadTest('pairAtOnce');
    const measure = 'ms until all have met';
    compareWithBarePage(
      `${title} (1000 players)`,
      {},
      { [measure]: await pairAtOnce(500) },
      { [measure]: 1000 },
    );
  },

  'Games in bad weather': (name) =>
    runRandomTest(name, async (title, seed) => {
      const { playStormyGames, playStormyVisits } = await loadTest('stormyGames');
      const { playStormyTournaments } = await loadTest('stormyTournaments');
      const { writeInStorms } = await loadTest('stormyFriends');
      const { askInStorms } = await loadTest('stormyRequests');
      printTable(title, {
        times: await playStormyGames(seed, 60),
        'times against the computer': await playStormyVisits(seed, 20),
        // Each tournament costs an entry fee, and the players cannot pay for many more.
        'times in tournaments': await playStormyTournaments(seed, 20),
        'times among friends': await writeInStorms(seed, 60),
        'times with strange requests': await askInStorms(seed, 40),
      });
    }),

  'A day of 200 players': (name) =>
    runRandomTest(name, async (title, seed) => {
      const { playDay } = await loadTest('day/playDay');
      const plan = { seed, players: 200, deeds: 30, kills: 10, strangers: 5 };
      const { done, megabytes, ...met } = await playDay(plan);
      const [before, after] = megabytes;
      const times = Object.entries({ ...done, ...met }).map(([name, times]) => [name, { times }]);
      printTable(title, Object.fromEntries(times));
      const growth = 'MB more in its last quarter';
      compareWithBarePage(
        title,
        {},
        { 'heap MB': after, [growth]: after - before },
        { 'heap MB': 40, [growth]: 1 },
      );
    }),
};

/** Runs the benchmarks that pass `isWanted`, one after the other. `seconds` is how long moves are timed. */
export async function measureServer(isWanted, seconds) {
  for (const [title, measure] of Object.entries(BENCHMARKS))
    if (isWanted(title)) await measure(title, seconds);
}
