/** The data and callbacks that the views at the end of a hand get from the game scene. */
export interface ResultStage {
  /** Number of the player's seat. */
  readonly playerId: number;
  /** Updates the points at the table from the players' profiles. */
  refreshPlayerPointLabel(): void;
  /** Called when both hands have been revealed. Usually opens the result of the hand. */
  showIntegralView(): void;
  /** Continues the game after the player has closed the result. Not called for a result that was only opened again. */
  onCloseRoundResultView(): void;
}
