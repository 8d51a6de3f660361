/** What moving faces are called on the wire, in their order. */
export const EmojiCode: readonly string[] = Array.from(
  'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOP',
  (letter) => `:${letter}`,
);
