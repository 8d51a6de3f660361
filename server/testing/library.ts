import * as library from 'sfs2x-api';
import { WebSocket } from 'ws';

/** The library with which the game speaks to its server. Node knows only its default form. */
export const SFS = (library as { default?: typeof library }).default ?? library;

// It looks for the socket of a browser.
Object.assign(globalThis, { WebSocket });
