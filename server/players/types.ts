/** What the server keeps of somebody. Later areas add their own fields; a row without them reads as their defaults. */
export interface Player {
  readonly userId: number;
  name: string;
  /** Only the ledger changes these two. */
  readonly coins: number;
  readonly diamonds: number;
  level: number;
}

/** What one cause does to one player. */
export interface Entry {
  readonly userId: number;
  readonly coins?: number;
  readonly diamonds?: number;
}

/** The only way for coins and goods to move. */
export interface Ledger {
  /**
   * Writes all entries or none, and each cause once: a repeated one changes nothing and answers false. `also` runs
   * within the same booking, for what must stand or fall with it. Throws a refusal when somebody cannot pay.
   */
  book(cause: string, entries: readonly Entry[], also?: () => void): boolean;
}
