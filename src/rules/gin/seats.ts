import type { Hand } from './Hand';

/** Where the two sit. */
export const PLAYER = 1;
export const COMPUTER = 2;
export type PlayerId = typeof PLAYER | typeof COMPUTER;

export const other = (id: PlayerId): PlayerId => (id === PLAYER ? COMPUTER : PLAYER);

/** What a seat shows at the end of a hand: its groups, and the points of its deadwood. */
export type Declaration = ReturnType<Hand['getDeclareObj']>;
export type Declarations = Readonly<Record<PlayerId, Declaration>>;
