/** Codes of the animated emoji in chat messages, in the order of their pictures. */
export const EmojiCode: readonly string[] = Array.from(
  'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOP',
  (letter) => `:${letter}`,
);
