import type { KeyedList } from '#framework/util/TableUtil';
import type { KeyMapMessage } from '#network/protocol/generated/messages';

/** The server sends its maps as lists of keys and values. */
export const byKey = (list: KeyedList<KeyMapMessage>): Record<number, number> =>
  Object.fromEntries(Object.values(list).map(({ key, value }) => [key ?? 0, value ?? 0]));
