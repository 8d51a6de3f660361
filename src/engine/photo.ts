import { CanvasSource, Texture } from 'pixi.js';
import { fetchBlob, readBlob } from './files';

/** A photo of a player, from any address on the web. */
export type Photo = Texture;

/** Width and height of a photo in pixels, enough for the largest avatar on the screen. */
const SIZE = 192;
const MAX_BYTES = 512 * 1024;

/**
 * Downloads a photo. Its URL may come from other players, so the request sends no cookies and no referrer, follows no
 * redirects, and accepts only a limited size.
 */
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

/** Returns one of the game's pictures as a data URL, for receivers that can't load its file. */
export async function loadAsDataUrl(url: string, size: number): Promise<string> {
  const bitmap = await createImageBitmap(await fetchBlob(url));
  const { canvas, pen } = makeCanvas(size);
  pen.drawImage(bitmap, 0, 0, size, size);
  bitmap.close();
  return canvas.toDataURL('image/png');
}

/** Loads a photo of any size, scales it down and cuts out a circle. */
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
