import { runnerImport } from 'vite';
import { compareWithBarePage, printTable } from './benchReport.js';

const loadTestModule = async (name) => (await runnerImport(`./server/testing/${name}.ts`)).module;

/** Runs a test with random steps. The printed seed makes it possible to reproduce a failure. */
async function runRandomTest(name, runTest) {
  const seed = Date.now() % 10_000;
  const title = `${name} (seed ${seed})`;
  try {
    await runTest(title, seed);
  } catch (error) {
    console.log(`✗ ${title}:`, error);
    process.exitCode = 1;
  }
}

/** Benchmarks that need no browser, by title. */
const BENCHMARKS = {
  async 'Games on the server, played by a script'(title) {
    const games = 200;
    const measure = `s for ${games} games`;
    const { playMany } = await loadTestModule('playMany');
    const result = { [measure]: await playMany(games, 8) };
    compareWithBarePage(`${title} (8 tables, no waiting times)`, {}, result, { [measure]: 60 });
  },

  async 'How fast a move reaches the opponent'(title, seconds) {
    const { timeMoves } = await loadTestModule('timeMoves');
    const times = await timeMoves(100, seconds);
    const getPercentile = (percent) => times[Math.floor((percent / 100) * times.length)];
    const result = {
      'ms at the median': getPercentile(50),
      'ms at the 99th percentile': getPercentile(99),
    };
    compareWithBarePage(`${title} (100 tables, ${times.length} moves)`, {}, result, {
      'ms at the median': null,
      'ms at the 99th percentile': 50,
    });
  },

  async 'What players send each other'(title) {
    const { timeMessages } = await loadTestModule('timeMessages');
    const times = await timeMessages(100);
    const result = { 'ms at the median': times[times.length >> 1], 'ms at most': times.at(-1) };
    compareWithBarePage(`${title} (100 tables, while somebody floods the server)`, {}, result, {
      'ms at the median': null,
      'ms at most': 200,
    });
  },

  async 'Simultaneous searches'(title) {
    const { timeMatchmaking } = await loadTestModule('timeMatchmaking');
    const measure = 'ms until all have met';
    const result = { [measure]: await timeMatchmaking(500) };
    compareWithBarePage(`${title} (1000 players)`, {}, result, { [measure]: 1000 });
  },

  'Games with outages': (name) =>
    runRandomTest(name, async (title, seed) => {
      const { testGameFaults, testComputerGameFaults } = await loadTestModule('gameFaults');
      const { testTournamentFaults } = await loadTestModule('tournamentFaults');
      const { testFriendFaults } = await loadTestModule('friendFaults');
      const { testRequestFaults } = await loadTestModule('requestFaults');
      printTable(title, {
        times: await testGameFaults(seed, 60),
        'times against the computer': await testComputerGameFaults(seed, 20),
        // Players pay an entry fee for each tournament and could not afford many more than 20.
        'times in tournaments': await testTournamentFaults(seed, 20),
        'times among friends': await testFriendFaults(seed, 60),
        'times with strange requests': await testRequestFaults(seed, 40),
      });
    }),

  'A day of 200 players': (name) =>
    runRandomTest(name, async (title, seed) => {
      const { playDay } = await loadTestModule('day/playDay');
      const plan = { seed, players: 200, activities: 30, kills: 10, randomClients: 5 };
      const { activityCounts, megabytes, ...otherCounts } = await playDay(plan);
      const [megabytesBefore, megabytesAtEnd] = megabytes;
      const rows = Object.entries({ ...activityCounts, ...otherCounts }).map(([name, times]) => [
        name,
        { times },
      ]);
      printTable(title, Object.fromEntries(rows));
      const growth = 'MB gained in the last quarter';
      compareWithBarePage(
        title,
        {},
        { 'heap MB': megabytesAtEnd, [growth]: megabytesAtEnd - megabytesBefore },
        { 'heap MB': 40, [growth]: 1 },
      );
    }),
};

/** Runs the benchmarks that pass `isSelected`, one after the other. `seconds` is how long moves are timed. */
export async function runServerBenchmarks(isSelected, seconds) {
  for (const [title, runBenchmark] of Object.entries(BENCHMARKS))
    if (isSelected(title)) await runBenchmark(title, seconds);
}
