/** Thrown where a request is refused: the client hears "error" with the command, the code and the text. */
export class Refusal extends Error {
  constructor(
    /** Some have none. */
    readonly code: number | null,
    text: string,
  ) {
    super(text);
  }
}
