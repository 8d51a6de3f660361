import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { OnlineFileLoader } from '#framework/loader/OnlineFileLoader';
import { LogUtil } from '#framework/util/LogUtil';

interface RemoteFile {
  /** Labels for log messages: `tag` names the sender, and `contentName` the data. */
  readonly tag: string;
  readonly contentName: string;
  readonly folder: string;
  readonly file: string;
  /** The device stores the latest downloaded copy under this key. */
  readonly cacheKey: string;
}

/**
 * Settings that can change without a new version of the game. The built-in values are replaced first by the copy saved
 * on the device, then by a new download.
 */
export class RemoteConfig<T extends object> {
  readonly #tag: string;
  readonly #contentName: string;

  /** Android has its own version of the file. All other systems use the one in the folder "ios". */
  constructor(
    { tag, contentName, folder, file, cacheKey }: RemoteFile,
    public current: T,
  ) {
    this.#tag = tag;
    this.#contentName = contentName;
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
      LogUtil.err(this.#tag, `There is error parse ${this.#contentName} json on js`, error);
    }
  }
}
