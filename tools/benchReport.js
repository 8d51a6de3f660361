/*
 * How measures are told: as tables, and a line for each limit that does not hold.
 */

/** Rounds all numbers of a table for people to read. */
export function print(title, table, columns) {
  for (const row of Object.values(table))
    for (const name in row) row[name] = Math.round(row[name] * 100) / 100;
  console.log(`\n${title}`);
  console.table(table, columns);
}

/** What could not be measured holds no limit either. */
const findExceeded = (result, atMost) =>
  Object.keys(atMost).filter((measure) => !(result[measure] <= (atMost[measure] ?? Infinity)));

const namesTime = (measure) => /\bms\b/.test(measure);

/**
 * Whatever else the machine does only ever adds to a time. So when one takes too long, all are measured anew, up to twice,
 * and the least of each counts.
 */
export async function measureTimes(measure, atMost, isTime = namesTime) {
  const result = await measure();
  for (let more = 2; more && findExceeded(result, atMost).some(isTime); more--) {
    const again = await measure();
    for (const name of Object.keys(result).filter(isTime)) result[name] = Math.min(result[name], again[name]);
  }
  return result;
}

/** Says which limits do not hold. */
export function check(result, atMost, where = '') {
  const exceeded = findExceeded(result, atMost);
  for (const measure of exceeded) console.log(`✗ Too much: ${where}${measure}`);
  if (exceeded.length) process.exitCode = 1;
}

/** Beside what the machine does with a bare page. */
export function compare(title, bare, game, atMost) {
  const table = Object.entries(atMost).map(([measure, most]) => [
    measure,
    {
      ...(measure in bare && { 'bare page': bare[measure] }),
      game: game[measure],
      ...(most && { 'at most': most }),
    },
  ]);
  print(title, Object.fromEntries(table), ['bare page', 'game', 'at most']);
  check(game, atMost);
}
