/** What the views at the end of a hand ask of the game scene that opens them. */
export interface ResultStage {
  /** The player's seat. */
  readonly playerId: number;
  /** The points on the table follow the players' records. */
  refreshPlayerPointLabel(): void;
  /** Both hands have been shown: as a rule the result of the hand takes their place. */
  showIntegralView(): void;
  /** The result was closed, but not one that was only looked up again: the game goes on. */
  onCloseRoundResultView(): void;
}
