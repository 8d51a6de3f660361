/** A player as the views at the end of a hand or game show him. */
export interface ResultPlayer {
  readonly name: string;
  /** A picture such as "face/fox". */
  readonly face: string;
  /** His points in the game so far. */
  readonly score: number;
  /** His deck, where it is not that of the player himself. */
  readonly cardBackId?: number | undefined;
}

export interface ResultPlayers {
  readonly mine: ResultPlayer;
  readonly his: ResultPlayer;
}
