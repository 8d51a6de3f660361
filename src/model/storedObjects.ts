import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';

/** Reads an object from the device's storage. Returns an empty object if nothing is stored or the text is invalid. */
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
