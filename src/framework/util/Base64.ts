/** Converts text to standard base64 and back, using UTF-8. */
export const Base64 = {
  encode(text: string) {
    // Convert the bytes one by one because a store's answer has more bytes than a function can take as arguments.
    const bytes = Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte));
    return btoa(bytes.join(''));
  },
  decode: (base64: string) =>
    new TextDecoder().decode(Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))),
};
