/** Names, pictures and chat come URI-encoded. A text that is none, as one with a lone "%", is taken as it stands. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
