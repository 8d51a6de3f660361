/** Codes for the animated emoji in chat messages, in the same order as their pictures. */
export const EmojiCode: readonly string[] = Array.from(
  'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOP',
  (letter) => `:${letter}`,
);
