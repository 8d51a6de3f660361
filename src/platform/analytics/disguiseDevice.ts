/** As often as the hash is repeated, guessing the id takes so much longer. */
const ITERATIONS = 600_000;

const toBytes = (text: string) => new TextEncoder().encode(text);

/**
 * What reports call a device: PBKDF2 with SHA-256 of its id, in hexadecimal digits. It tells devices apart, but nobody
 * finds the id by it, which is all that a guest logs in with. Empty on an open line, where browsers have no hashes.
 */
export async function disguiseDevice(id: string): Promise<string> {
  // The types know only pages that have it.
  const subtle = globalThis.crypto?.subtle as SubtleCrypto | undefined;
  if (!subtle) return '';
  const key = await subtle.importKey('raw', toBytes(id), 'PBKDF2', false, ['deriveBits']);
  const form = { name: 'PBKDF2', hash: 'SHA-256', salt: toBytes('reports'), iterations: ITERATIONS };
  const bytes = new Uint8Array(await subtle.deriveBits(form, key, 256));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
