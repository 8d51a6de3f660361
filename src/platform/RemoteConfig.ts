import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { OnlineFileLoader } from '#framework/loader/OnlineFileLoader';
import { LogUtil } from '#framework/util/LogUtil';

/** A record that may change without a new version of the game: the newest that could be read is in force. */
export class RemoteConfig<T extends object> {
  readonly #name: string;

  /** The file lies in a folder of its own for each system. */
  constructor(
    folder: string,
    file: string,
    cacheKey: string,
    public current: T,
  ) {
    this.#name = file;
    const system = runtime.os === 'Android' ? 'android' : 'ios';
    const address = settings.configFolder && `${settings.configFolder}${folder}/rezuride/${system}/${file}`;
    const loader = new OnlineFileLoader(address, cacheKey);
    this.initWithFile(loader.getFileContent());
    void loader.loadFromNet((text) => this.initWithFile(text));
  }

  initWithFile(text: string | null) {
    if (!text) return;
    try {
      const config: unknown = JSON.parse(text);
      if (config && typeof config === 'object') this.current = config as T;
    } catch (error) {
      LogUtil.err('RemoteConfig', `${this.#name} cannot be read, the last one stays`, error);
    }
  }
}
