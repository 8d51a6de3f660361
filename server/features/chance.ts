/** Returns a random integer from `least` to `most`, inclusive. */
export const randomBetween = (least: number, most: number) =>
  least + Math.floor(Math.random() * (most - least + 1));

/** Returns a random element of the list, which must not be empty. */
export const pickRandom = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;
