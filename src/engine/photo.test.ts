import { expect, it, vi } from 'vitest';
import { loadPhoto } from './photo';

it('loadPhoto rejects a file that is too large, without decoding it', async () => {
  const decode = vi.fn(() => Promise.reject(new Error('cannot be read')));
  vi.stubGlobal('createImageBitmap', decode);
  const load = (bytes: number) => {
    vi.stubGlobal('fetch', () => Promise.resolve(new Response(new Uint8Array(bytes))));
    return loadPhoto('photo.png');
  };
  await expect(load(500_000)).rejects.toThrow('cannot be read');
  await expect(load(600_000)).rejects.toThrow('too large');
  expect(decode).toHaveBeenCalledOnce();
});
