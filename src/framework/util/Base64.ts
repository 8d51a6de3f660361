/** Standard base64 of a text's UTF-8 bytes. */
export const Base64 = {
  encode(text: string) {
    // One by one: a store's answer has more bytes than a call takes arguments.
    const bytes = Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte));
    return btoa(bytes.join(''));
  },
  decode: (base64: string) =>
    new TextDecoder().decode(Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))),
};
