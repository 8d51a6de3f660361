import { FACES } from '#data/faces';

/** One of them, by the number of its player: what somebody begins with stays his. */
export const firstFace = (number: number) => 1 + (number % FACES);
