/** Logs the engine's errors to the console. */
class Report {
  /** Reports that something is missing, such as a picture. The game continues without it. */
  logProblem(text: string, cause?: unknown) {
    if (cause === undefined) console.error(text);
    else console.error(text, cause);
  }

  /** Reports an error thrown by one part of the game. The rest of the game continues. */
  logFailure(part: string, error: unknown) {
    console.error(`${part} failed`, error);
  }
}

export const report = new Report();
