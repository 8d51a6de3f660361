/* Prints the benchmarks' measurements as tables, and a line for each limit that is exceeded. */

/** Prints a table with its numbers rounded to two decimals. This changes the numbers in `table`. */
export function printTable(title, table, columns) {
  for (const row of Object.values(table))
    for (const name in row) row[name] = Math.round(row[name] * 100) / 100;
  console.log(`\n${title}`);
  console.table(table, columns);
}

/** Returns the measures that exceed their limits. A measure without a value counts as exceeded. */
const findExceeded = (result, limits) =>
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
export async function measureTimes(measure, limits, isTime = isTimeMeasure) {
  const result = await measure();
  for (let attempt = 2; attempt <= MAX_ATTEMPTS; attempt++) {
    if (!findExceeded(result, limits).some(isTime)) break;
    const again = await measure();
    for (const name of Object.keys(result).filter(isTime)) result[name] = Math.min(result[name], again[name]);
  }
  return result;
}

/** Prints the measures that exceed their limits. If there are any, the benchmark ends with an error code. */
export function checkLimits(result, limits, where = '') {
  const exceeded = findExceeded(result, limits);
  for (const measure of exceeded) console.log(`✗ Too much: ${where}${measure}`);
  if (exceeded.length) process.exitCode = 1;
}

/**
 * Prints the game's results with their limits, and checks the limits. `bare` contains the results of a page that only
 * runs PixiJS, for comparison. It may be empty.
 */
export function compareWithBarePage(title, bare, game, limits) {
  const table = Object.entries(limits).map(([measure, most]) => [
    measure,
    {
      ...(measure in bare && { 'bare page': bare[measure] }),
      game: game[measure],
      ...(most && { 'at most': most }),
    },
  ]);
  printTable(title, Object.fromEntries(table), ['bare page', 'game', 'at most']);
  checkLimits(game, limits);
}
