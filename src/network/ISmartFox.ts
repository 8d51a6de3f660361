import { runtime } from '#data/Config';
import { noTransport, type Transport } from './transport';

/** The ways to the server. Neither leads there yet: the games are those that need none. */
const ways: Record<'browser' | 'app', Transport> = { browser: noTransport, app: noTransport };

/** The one that this platform has. */
export const ISmartFox = ways[runtime.isBrowser ? 'browser' : 'app'];
