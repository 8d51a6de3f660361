/** Reads a file of the game or from the web; anything but a good answer is an error with the address in it. */
async function request(url: string, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(url, { signal: signal ?? null });
  if (!response.ok) throw new Error(`${url}: ${response.status} ${response.statusText}`);
  return response;
}

export const fetchText = async (url: string, signal?: AbortSignal) => (await request(url, signal)).text();

export const fetchJson = async <T>(url: string, signal?: AbortSignal) =>
  (await (await request(url, signal)).json()) as T;

export const fetchBlob = async (url: string) => (await request(url)).blob();
