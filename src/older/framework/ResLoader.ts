import { loader2 } from '#framework/loader/VXLoader2';
import { LogUtil } from '#framework/util/LogUtil';

/** Loads one picture ahead. It calls back in any case: the sign to go on, not one of success. */
export class ResLoader {
  load(address: string, done: (address: string) => void) {
    loader2.load(address, 'picture', (error) => {
      if (error) LogUtil.err('ResLoader', `Load Image Fail ${address}`, error);
      done(address);
    });
  }
}
