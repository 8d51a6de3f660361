/** Thrown to refuse a request. The client receives an "error" message with the command, the code and the text. */
export class Refusal extends Error {
  constructor(
    /** One of the codes in `REFUSAL`, or null if the client only needs the text. */
    readonly code: number | null,
    text: string,
  ) {
    super(text);
  }
}
