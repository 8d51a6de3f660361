import { loader2 } from '#framework/loader/VXLoader2';
import { LogUtil } from '#framework/util/LogUtil';

/** Loads a picture in advance. `done` is called even if loading fails. */
export class ResLoader {
  load(address: string, done: (address: string) => void) {
    loader2.load(address, 'picture', (error) => {
      if (error) LogUtil.err('ResLoader', `Load Image Fail ${address}`, error);
      done(address);
    });
  }
}
