/** Where the engine says that something is wrong. The game connects it with its own log. */
export const report = {
  problem(text: string, cause?: unknown) {
    if (cause === undefined) console.error(text);
    else console.error(text, cause);
  },
};
