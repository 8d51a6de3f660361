/** Reads a file of the game or from the web; anything but a good answer is an error with the address in it. */
async function request(url: string, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(url, { signal: signal ?? null });
  if (!response.ok) throw new Error(`${url}: ${response.status} ${response.statusText}`);
  return response;
}

export const fetchText = async (url: string, signal?: AbortSignal) => (await request(url, signal)).text();

export const fetchJson = async <T>(url: string, signal?: AbortSignal) =>
  (await (await request(url, signal)).json()) as T;

/** Bytes of the pictures that were asked for so far, and of what has come of them. */
export const pictureBytes = { asked: 0, come: 0 };

/** All that an answer brings. `onPart` hears how many bytes have come, and gives up on the rest by an error. */
export function readBlob({ body, headers }: Response, onPart: (bytes: number) => void): Promise<Blob> {
  const count = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, stream) {
      onPart(part.length);
      stream.enqueue(part);
    },
  });
  return new Response(body?.pipeThrough(count), { headers }).blob();
}

/** For pictures, which are most of what the game loads. */
export async function fetchBlob(url: string): Promise<Blob> {
  const response = await request(url);
  pictureBytes.asked += Number(response.headers.get('content-length'));
  return readBlob(response, (bytes) => (pictureBytes.come += bytes));
}
