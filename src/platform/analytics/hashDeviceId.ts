/** Number of hash iterations. More iterations make the id harder to guess. */
const ITERATIONS = 600_000;

const toBytes = (text: string) => new TextEncoder().encode(text);

/**
 * Returns a device's name for reports: its id, hashed with PBKDF2 and SHA-256 and written in hexadecimal. Reports must
 * not contain the id itself because guests need nothing else to log in. Returns an empty string on pages without HTTPS,
 * where browsers offer no hash functions.
 */
export async function hashDeviceId(deviceId: string): Promise<string> {
  // Undefined on pages without HTTPS, although its type does not say so.
  const subtle = globalThis.crypto?.subtle as SubtleCrypto | undefined;
  if (!subtle) return '';
  const key = await subtle.importKey('raw', toBytes(deviceId), 'PBKDF2', false, ['deriveBits']);
  const algorithm = { name: 'PBKDF2', hash: 'SHA-256', salt: toBytes('reports'), iterations: ITERATIONS };
  const bytes = new Uint8Array(await subtle.deriveBits(algorithm, key, 256));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}
