import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';

/** Reads an object from the device's storage. Returns an empty object if nothing is stored or the text is invalid. */
export function readStoredObject<T>(storageKey: string): Partial<T> {
  try {
    return (JSON.parse(LocalStorage.getLocalData(storageKey) ?? 'null') as Partial<T> | null) ?? {};
  } catch (error) {
    LogUtil.err('LocalStorage', `${storageKey} error`, error);
    return {};
  }
}

export const saveStoredObject = (storageKey: string, value: object) =>
  LocalStorage.saveLocalData(storageKey, JSON.stringify(value));
