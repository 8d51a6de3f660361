import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';

/** What the device keeps under the key; nothing where it cannot be read. */
export function readStored<T>(key: string): Partial<T> {
  try {
    return (JSON.parse(LocalStorage.getLocalData(key) ?? 'null') as Partial<T> | null) ?? {};
  } catch (error) {
    LogUtil.err('LocalStorage', `${key} error`, error);
    return {};
  }
}

export const saveStored = (key: string, value: object) =>
  LocalStorage.saveLocalData(key, JSON.stringify(value));
