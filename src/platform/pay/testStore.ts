import { settings } from '#data/settings';

/**
 * Takes the place of a store where the game is tried out: it takes no money, and tells the game's own server that
 * somebody has paid. Throws where that does not hear of it.
 */
export async function payAtTestStore(payload: string, product: string) {
  const { host, webPort } = settings.server;
  const { ok } = await fetch(`http://${host || location.hostname}:${webPort}/paid`, {
    method: 'POST',
    body: new URLSearchParams({ payload, product }).toString(),
    headers: { 'content-type': 'text/plain' },
  });
  if (!ok) throw new Error(`The payment for ${product} was not taken`);
}

/** Real shops get builds without it. */
export const hasTestStore = Boolean(import.meta.env.VITE_SERVER_PORT) && !settings.socialNetwork.sdk;
