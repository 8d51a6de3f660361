/** Number of hash iterations. The more there are, the longer it takes to guess the id. */
const ITERATIONS = 600_000;

const toBytes = (text: string) => new TextEncoder().encode(text);

/**
 * Returns the name of a device in reports: the PBKDF2 hash of its id, with SHA-256 and in hexadecimal digits. Reports
 * must not contain the id itself, because it is all that a guest needs to log in. Returns an empty text on pages
 * without HTTPS, where browsers offer no hash functions.
 */
export async function hashDeviceId(id: string): Promise<string> {
  // Undefined on pages without HTTPS, although its type does not say so.
  const subtle = globalThis.crypto?.subtle as SubtleCrypto | undefined;
  if (!subtle) return '';
  const key = await subtle.importKey('raw', toBytes(id), 'PBKDF2', false, ['deriveBits']);
  const form = { name: 'PBKDF2', hash: 'SHA-256', salt: toBytes('reports'), iterations: ITERATIONS };
  const bytes = new Uint8Array(await subtle.deriveBits(form, key, 256));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
