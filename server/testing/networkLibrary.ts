import * as library from 'sfs2x-api';
import { WebSocket } from 'ws';

/** The network library that the game uses to talk to its server. Node.js only offers its default export. */
export const SFS = (library as { default?: typeof library }).default ?? library;

// The library expects the browser's global `WebSocket`.
Object.assign(globalThis, { WebSocket });
