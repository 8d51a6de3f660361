/** How long everything at a table takes, in seconds. */
export interface Times {
  /** Two who have just met may say that they are ready. */
  readonly ready: number;
  /** Before the cards are dealt, and while they are. */
  readonly start: number;
  readonly deal: number;
  readonly turn: number;
  /** Between two turns. */
  readonly pass: number;
  readonly discard: number;
  /** A drawn card is seen before it is thrown for a player who is not there. */
  readonly show: number;
  /** The last discard lies on the pile before the knocker's cards lie open. */
  readonly knock: number;
  /** His rival may still arrange his own. */
  readonly declare: number;
  /** Before a hand without a knock is over, and while its result stands. */
  readonly lastDiscard: number;
  readonly noKnock: number;
  /** A result stands longer with a bonus, and with each card that was laid off. */
  readonly result: number;
  readonly bonusResult: number;
  readonly layOff: number;
  /** The end of a game, after the result of its last hand. */
  readonly gameEnd: number;
}

export const TIMES: Times = {
  ready: 10,
  start: 3,
  deal: 3,
  turn: 30,
  pass: 0.7,
  discard: 0.5,
  show: 0.5,
  knock: 0.5,
  declare: 20,
  lastDiscard: 1,
  noKnock: 7,
  result: 15,
  bonusResult: 20,
  layOff: 1,
  gameEnd: 10,
};

/** Players keep their time, but nothing waits for what is only to be looked at. */
export const NO_PAUSES: Partial<Times> = {
  start: 0,
  deal: 0,
  pass: 0,
  discard: 0,
  show: 0,
  knock: 0,
  lastDiscard: 0,
  noKnock: 0,
  result: 0,
  bonusResult: 0,
  layOff: 0,
};
