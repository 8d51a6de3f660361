import * as library from 'sfs2x-api';
import { WebSocket } from 'ws';

/** The network library that the game uses to talk to its server. In Node.js, only its default export is available. */
export const SFS = (library as { default?: typeof library }).default ?? library;

// The library expects the browser's global `WebSocket`.
Object.assign(globalThis, { WebSocket });
