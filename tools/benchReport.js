/* Prints the benchmarks' measurements as tables, and a line for each limit that is exceeded. */

/** Prints a table with its numbers rounded to two decimals. This changes the numbers in `table`. */
export function printTable(title, table, columns) {
  for (const row of Object.values(table))
    for (const name in row) row[name] = Math.round(row[name] * 100) / 100;
  console.log(`\n${title}`);
  console.table(table, columns);
}

/** Returns the measures that exceed their limits. A measure without a value counts as exceeded. */
const findExceededMeasures = (result, limits) =>
  Object.keys(limits).filter((measure) => {
    const limit = limits[measure] ?? Infinity;
    // `isWithinLimit` is also false if the measure has no value.
    const isWithinLimit = result[measure] <= limit;
    return !isWithinLimit;
  });

const isTimeMeasure = (measure) => /\bms\b/.test(measure);
const MAX_ATTEMPTS = 3;

/**
 * Measures again, up to twice, while a time exceeds its limit, and keeps the lowest value of each time. Other programs
 * on the machine can only make a time longer, so the lowest value is the most accurate.
 */
export async function measureTimes(runBenchmark, limits, isTime = isTimeMeasure) {
  const result = await runBenchmark();
  for (let attempt = 2; attempt <= MAX_ATTEMPTS; attempt++) {
    if (!findExceededMeasures(result, limits).some(isTime)) break;
    const nextResult = await runBenchmark();
    for (const name of Object.keys(result).filter(isTime))
      result[name] = Math.min(result[name], nextResult[name]);
  }
  return result;
}

/** Prints the measures that exceed their limits. If there are any, the benchmark ends with an error code. */
export function reportExceededLimits(result, limits, prefix = '') {
  const exceeded = findExceededMeasures(result, limits);
  for (const measure of exceeded) console.log(`✗ Too much: ${prefix}${measure}`);
  if (exceeded.length) process.exitCode = 1;
}

/**
 * Prints the game's results with their limits, and checks the limits. `barePage` contains the results of a page that
 * only runs PixiJS, for comparison. It may be empty.
 */
export function compareWithBarePage(title, barePage, game, limits) {
  const table = Object.entries(limits).map(([measure, limit]) => [
    measure,
    {
      ...(measure in barePage && { 'bare page': barePage[measure] }),
      game: game[measure],
      ...(limit && { 'at most': limit }),
    },
  ]);
  printTable(title, Object.fromEntries(table), ['bare page', 'game', 'at most']);
  reportExceededLimits(game, limits);
}
