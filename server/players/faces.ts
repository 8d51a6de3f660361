/** So many are there for all. */
export const FACES = 7;

/** One of them, by the number of its player: what somebody begins with stays his. */
export const firstFace = (number: number) => 1 + (number % FACES);
