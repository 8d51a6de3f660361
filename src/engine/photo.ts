import { CanvasSource, Texture } from 'pixi.js';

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
  const limit = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, stream) {
      size += part.length;
      if (size > MAX_BYTES) throw new Error(`${url} is too large`);
      stream.enqueue(part);
    },
  });
  return new Response(response.body.pipeThrough(limit), { headers: response.headers }).blob();
}

/** Cut round and scaled down, whatever it was. */
export async function loadPhoto(url: string): Promise<Photo> {
  const size = { resizeWidth: SIZE, resizeHeight: SIZE, resizeQuality: 'high' } as const;
  const bitmap = await createImageBitmap(await fetchPhoto(url), size);
  const canvas = Object.assign(document.createElement('canvas'), { width: SIZE, height: SIZE });
  const pen = canvas.getContext('2d')!;
  pen.arc(SIZE / 2, SIZE / 2, SIZE / 2, 0, 2 * Math.PI);
  pen.clip();
  pen.drawImage(bitmap, 0, 0, SIZE, SIZE);
  bitmap.close();
  return new Texture({ source: new CanvasSource({ resource: canvas }) });
}
