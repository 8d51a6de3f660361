import { fetchText } from '#engine/files';
import { LocalStorage } from '../util/LocalStorage';
import { LogUtil } from '../util/LogUtil';

const TIMEOUT = 5000;

/** Loads a text file from the web. The copy saved on the device is used until the file arrives. */
export class OnlineFileLoader {
  #content: string | null;

  constructor(
    private readonly url: string,
    private readonly cacheKey = '',
  ) {
    this.#content = cacheKey ? LocalStorage.getLocalData(cacheKey) : null;
  }

  getFileContent() {
    return this.#content;
  }

  /** Downloads the file. If this fails, the old copy stays in use and `onLoaded` is not called. */
  async loadFromNet(onLoaded: (text: string) => void) {
    if (!this.url) return;
    let text: string;
    try {
      text = await fetchText(this.url, AbortSignal.timeout(TIMEOUT));
    } catch (error) {
      LogUtil.warn('OnlineFileLoader', `${this.url} could not be loaded: ${String(error)}`);
      return;
    }
    if (this.cacheKey) LocalStorage.saveLocalData(this.cacheKey, text);
    this.#content = text;
    onLoaded(text);
  }
}
