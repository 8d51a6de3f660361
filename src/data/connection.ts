/** What only the player can solve. */
export enum ConnectionProblem {
  /** He has logged in on another device. */
  KICKED = 1,
  LOST = 2,
}

/** The code of refused logins whose reason the server tells in its own words. */
export const LOGIN_EXPLAINED = 28;
