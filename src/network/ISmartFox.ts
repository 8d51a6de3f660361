import { runtime } from '#data/Config';
import { ISmartFoxNative } from './ISmartFoxNative';
import { ISmartFoxWeb } from './ISmartFoxWeb';
import type { Transport } from './transport';

/** The way to the server that this platform has. */
export const ISmartFox: Transport = runtime.isBrowser ? new ISmartFoxWeb() : new ISmartFoxNative();
