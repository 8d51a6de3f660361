/** Receives the errors of the engine. */
class Report {
  /** Reports that something is missing, such as a picture. The game continues without it. */
  problem(text: string, cause?: unknown) {
    if (cause === undefined) console.error(text);
    else console.error(text, cause);
  }

  /** Reports that a part of the game has thrown an error. The rest of the game continues. */
  failure(what: string, error: unknown) {
    console.error(`${what} failed`, error);
  }
}

export const report = new Report();
