import { CanvasSource, Texture } from 'pixi.js';
import { fetchBlob, readBlob } from './files';

/** A picture of somebody, from somewhere in the web. */
export type Photo = Texture;

/** What a portrait shows at its largest, in pixels. */
const SIZE = 192;
const MAX_BYTES = 512 * 1024;

/** Others say where it lies: it tells them nothing, leads nowhere else and is never too large. */
async function fetchPhoto(url: string): Promise<Blob> {
  const response = await fetch(url, {
    credentials: 'omit',
    redirect: 'error',
    referrerPolicy: 'no-referrer',
  });
  if (!response.ok || !response.body) throw new Error(`${url}: ${response.status}`);
  let size = 0;
  return readBlob(response, (bytes) => {
    size += bytes;
    if (size > MAX_BYTES) throw new Error(`${url} is too large`);
  });
}

function makeCanvas(size: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
  return { canvas, pen: canvas.getContext('2d')! };
}

/** One of the game's own pictures as a text with all of it, for those who cannot load it. */
export async function writePicture(url: string, size: number): Promise<string> {
  const bitmap = await createImageBitmap(await fetchBlob(url));
  const { canvas, pen } = makeCanvas(size);
  pen.drawImage(bitmap, 0, 0, size, size);
  bitmap.close();
  return canvas.toDataURL('image/png');
}

/** Cut round and scaled down, whatever it was. */
export async function loadPhoto(url: string): Promise<Photo> {
  const size = { resizeWidth: SIZE, resizeHeight: SIZE, resizeQuality: 'high' } as const;
  const bitmap = await createImageBitmap(await fetchPhoto(url), size);
  const { canvas, pen } = makeCanvas(SIZE);
  pen.arc(SIZE / 2, SIZE / 2, SIZE / 2, 0, 2 * Math.PI);
  pen.clip();
  pen.drawImage(bitmap, 0, 0, SIZE, SIZE);
  bitmap.close();
  return new Texture({ source: new CanvasSource({ resource: canvas }) });
}
