import { fetchJson } from '#engine/files';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';

/** What the device keeps of updates of the app's files. An empty text is none. */
export const hotFixKeys = {
  /** Of the files that the game has just begun anew with. */
  INSTALLED: 'Vornix_Hot_Fix',
  /** Of the app, when its files were updated last. */
  APP_VERSION: 'Vornix_Hot_Fix_Version',
  /** Where the web tells its newest version, and what it has told. */
  VERSION_URL: 'HotFix_Version_Url',
  REMOTE_VERSION: 'HotFix_Remote_Version',
  /** Where the app looks for its files, the newest first. */
  SEARCH_PATHS: 'HotUpdateSearchPaths',
} as const;

const TIMEOUT = 15_000;

/** Whether there are newer files can be known before the game starts again. */
export async function keepRemoteVersion() {
  const url = LocalStorage.getLocalData(hotFixKeys.VERSION_URL);
  if (!url || LocalStorage.getLocalData(hotFixKeys.REMOTE_VERSION)) return;
  try {
    const { version } = await fetchJson<{ version: string }>(url, AbortSignal.timeout(TIMEOUT));
    LocalStorage.saveLocalData(hotFixKeys.REMOTE_VERSION, version);
  } catch (error) {
    LogUtil.warn('VersionManager', `${url} has not come: ${String(error)}`);
  }
}
