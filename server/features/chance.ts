/** Returns a random integer from `min` to `max`, inclusive. */
export const randomBetween = (min: number, max: number) => min + Math.floor(Math.random() * (max - min + 1));

/** Returns a random element of the list, which must not be empty. */
export const pickRandom = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;
