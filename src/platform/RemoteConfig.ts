import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { OnlineFileLoader } from '#framework/loader/OnlineFileLoader';
import { LogUtil } from '#framework/util/LogUtil';

interface RemoteFile {
  /** Under this name the log tells of it, and of what it holds. */
  readonly tag: string;
  readonly content: string;
  readonly folder: string;
  readonly file: string;
  /** Where the device keeps the last one. */
  readonly cacheKey: string;
}

/** A record that may change without a new version of the game: the newest that could be read is in force. */
export class RemoteConfig<T extends object> {
  readonly #tag: string;
  readonly #content: string;

  /** The file lies in a folder of its own for each system. */
  constructor(
    { tag, content, folder, file, cacheKey }: RemoteFile,
    public current: T,
  ) {
    this.#tag = tag;
    this.#content = content;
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
      LogUtil.err(this.#tag, `There is error parse ${this.#content} json on js`, error);
    }
  }
}
