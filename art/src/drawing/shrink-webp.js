import { readFile, writeFile } from 'node:fs/promises';
import sharp from 'sharp';

/** Returns the chunks of a WebP file in a map, by chunk name. */
function readChunks(file) {
  const chunks = new Map();
  for (let offset = 12; offset < file.length;) {
    const length = file.readUInt32LE(offset + 4);
    const next = offset + 8 + length + (length % 2);
    chunks.set(file.toString('latin1', offset, offset + 4), file.subarray(offset, next));
    offset = next;
  }
  return chunks;
}

/**
 * Makes a WebP file smaller without changing the picture. The encoder compresses transparency better if there are only
 * a few levels of it. The first encoding has reduced the levels, so this function encodes the file again and keeps the
 * new transparency data if they are smaller.
 */
export async function shrinkWebp(path) {
  const file = await readFile(path);
  const chunks = readChunks(file);
  const reencodedChunks = readChunks(
    await sharp(file).webp({ quality: 1, alphaQuality: 100, effort: 6 }).toBuffer(),
  );
  if (!(reencodedChunks.get('ALPH')?.length < chunks.get('ALPH')?.length)) return;
  chunks.set('ALPH', reencodedChunks.get('ALPH'));
  const body = Buffer.concat([...chunks.values()]);
  const head = Buffer.from('RIFF\0\0\0\0WEBP', 'latin1');
  head.writeUInt32LE(4 + body.length, 4);
  await writeFile(path, Buffer.concat([head, body]));
}
