import { runtime } from '#data/Config';
import { ISmartFoxNative } from './ISmartFoxNative';
import { ISmartFoxWeb } from './ISmartFoxWeb';
import type { Transport } from './transport';

/** The transport for this platform. */
export const ISmartFox: Transport = runtime.isBrowser ? new ISmartFoxWeb() : new ISmartFoxNative();
