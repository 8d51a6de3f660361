/** Where the engine says that something is wrong. */
class Report {
  /** Something is missing, and shows as such. */
  problem(text: string, cause?: unknown) {
    if (cause === undefined) console.error(text);
    else console.error(text, cause);
  }

  /** A part of the game has thrown, and the rest goes on. */
  failure(what: string, error: unknown) {
    console.error(`${what} failed`, error);
  }
}

export const report = new Report();
