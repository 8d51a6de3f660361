/** A whole number, both ends included. */
export const randomBetween = (least: number, most: number) =>
  least + Math.floor(Math.random() * (most - least + 1));

/** One of a list that is not empty. */
export const pickRandom = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;
