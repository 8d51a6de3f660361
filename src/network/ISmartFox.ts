import { runtime } from '#data/Config';
import { ISmartFoxNative } from './ISmartFoxNative';
import { ISmartFoxWeb } from './ISmartFoxWeb';
import type { Transport } from './transport';

export const ISmartFox: Transport = runtime.isBrowser ? new ISmartFoxWeb() : new ISmartFoxNative();
