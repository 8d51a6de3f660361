import { readFile, writeFile } from 'node:fs/promises';
import sharp from 'sharp';

/** Returns the chunks of a WebP file in a map, by chunk name. */
function readChunks(webpBytes) {
  const chunks = new Map();
  for (let offset = 12; offset < webpBytes.length;) {
    const length = webpBytes.readUInt32LE(offset + 4);
    const nextOffset = offset + 8 + length + (length % 2);
    chunks.set(webpBytes.toString('latin1', offset, offset + 4), webpBytes.subarray(offset, nextOffset));
    offset = nextOffset;
  }
  return chunks;
}

/**
 * Makes a WebP file smaller without changing the picture. The encoder compresses transparency better if there are only
 * a few levels of it. The first encoding has reduced the levels, so this function encodes the file again and keeps the
 * new transparency data if they are smaller.
 */
export async function shrinkWebp(path) {
  const webpBytes = await readFile(path);
  const chunks = readChunks(webpBytes);
  const reencodedChunks = readChunks(
    await sharp(webpBytes).webp({ quality: 1, alphaQuality: 100, effort: 6 }).toBuffer(),
  );
  if (!(reencodedChunks.get('ALPH')?.length < chunks.get('ALPH')?.length)) return;
  chunks.set('ALPH', reencodedChunks.get('ALPH'));
  const body = Buffer.concat([...chunks.values()]);
  const header = Buffer.from('RIFF\0\0\0\0WEBP', 'latin1');
  header.writeUInt32LE(4 + body.length, 4);
  await writeFile(path, Buffer.concat([header, body]));
}
