/**
 * Decodes URI-encoded text from the server, such as names and chat messages. Invalid text, for example with a single
 * "%", is returned unchanged.
 */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
