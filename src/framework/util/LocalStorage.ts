import type { Photo } from '#engine/photo';
import { readStoredText, writeStoredTexts } from './storedTexts';

const createKeys = <Key extends string>(...names: Key[]) =>
  Object.fromEntries<string>(names.map((name) => [name, name])) as Record<Key, string>;

/** Storage keys. For values that belong to one player, the user id is added to the key. */
const keys = {
  ...createKeys(
    // Settings
    'SOUND',
    'MUSIC',
    'VIBRATION',
    'SORT',
    'LANGUAGE',
    'IS_PRE_CONTROL_BAR_BAN',
    'BANK_NEW',
    'AB_NEW',
    // Login and identity
    'LAST_LOGIN_TYPE',
    'OFFLINE_USER_ID',
    'OFFLINE_USER_NAME',
    'OFFLINE_USER_ICON',
    'OFFLINE_USER_FACEBOOK_ID',
    'FIRST_USER_ID',
    'FIRST_DEVICE_ID',
    'ENTER_GAME_TIMES',
    'IS_FACEBOOK_CONNECTED',
    'IS_REGIST_FACEBOOK',
    'IS_FIRST_LAUNCH',
    'SHOWED_GUEST_REMIND',
    'HEAD_ICON_EXPIRE_DATA',
    // Offline play, tutorial and tokens
    'GIN_RUMMY_TOKENS',
    'GIN_RUMMY_TOKEN_ORDERS',
    'TRAINING_HANDS_NUM',
    'TRAINING_HANDS_WIN',
    'TRAINING_GIN_NUM',
    'TRAINING_KNOCK_NUM',
    'TRAINING_UNDERCUT_NUM',
    'CONTINUOUS_WIN_COUNT',
    'CONTINUOUS_LOSE_COUNT',
    'OFFLINE_AI_CONFIG',
    'START_TUTORIAL_COUNT',
    'LAST_FREE_BONUS_TIME',
    'LAST_OFFLINE_VIDEO_BONUS_TIME',
    // Paid purchases that have not been handed out yet
    'UNFINISHED_PURCHASES',
    // Customisation
    'TABLE_BG_ID',
    'CARD_BG_ID',
    'GIN_EFFECT_ID',
    'LAST_SUIT_ID',
    'FIRST_GET_SCENE',
    'FIRST_GET_DECK',
    'FIRST_GET_GIN',
    // Table and game
    'TABLE_TERMS',
    'TABLE_SCORES',
    'AUTOSORTOPEN',
    'DISCARD_RECORDER_OPEN',
    'IS_GUIDE_AUTOSORT',
    'IS_COLLECTION_TIP_POPUPED',
    'ROUND_FINISH_COUNT',
    // Lobby, guides and offers
    'IS_GUIDE_POPUPED',
    'IS_GUIDE_PRIVATE',
    'IS_STAIGHT_GIN_OPENED',
    'IS_OKLAHOMA_GIN_OPENED',
    'IS_QUICK_GIN_POPUPED',
    'CURRENT_LOBBY_TYPE',
    'LAST_SHOW_BOOK_ID',
    'NEW_COLLECTION8_SHOWED',
    'TOURNAMENT_WINNER_POP_TOURID',
    'IS_PROMOTION_POPUPED',
    'GET_SUIT_BY_VIDEO_SHOW_DATE',
    'OPEN_NOTIFICATION_REMIND_ANDROID',
    'LEVEL_PROMOTION_END_TIME',
    'LEVEL_PROMOTION_INDEX',
    'LAST_WIN_TOURNAMENT_ID',
    // Seasonal events and promotions
    'HALLOWEEN_2021_FIRST_OPENED_TIME',
    'THANKSGIVING_2021_FIRST_OPENED_TIME',
    'EASTER_2022_FIRST_OPENED_TIME',
    'RANKEVENT_FIRST_OPENED_TIME',
    'DIGGING_2023_FIRST_OPENED_TIME',
    'VALENTINE_2023_FIRST_OPENED_TIME',
    'JOYPARK_2023_FIRST_OPENED_TIME',
    'BALLOON_2023_FIRST_OPENED_TIME',
    'PET_2023_FIRST_OPENED_TIME',
    'SNAKE_2023_FIRST_OPENED_TIME',
    'FLOWER_EVENT_FIRST_OPENED_TIME',
    'BATTLE_PASS_FIRST_OPENED_TIME',
    'NEWYEAR_2023_LAST_RANK',
    'EASTER_2022_EGGS_COUNT',
    'EASTER_2022_GUIDE_TIME',
    'HALLOWEEN_CANDY_IN_BOTTLE',
    'HALLOWEEN_TIP_SHOW_COUNT',
    'CHRISTMAS_TIP_SHOW_COUNT',
    'VALENTINE_TIP_SHOW_COUNT',
    'VALENTINE_2023_FIRST_TIP_TIME',
    'PROMOTION_SHOW_TIME',
    'PROMOTION_CHOICE_SHOW_TIME',
  ),
  /**
   * Number of online games that a player has started, up to a limit. The full key ends with the player's user id. The
   * guest login on iOS uses these keys to find the players who have used this device.
   */
  GAME_BET_COUNT: 'game_bet_count',
} as const;

type StorableValue = string | number | boolean;

const toStoredText = (value: StorableValue) =>
  typeof value === 'boolean' ? String(Number(value)) : String(value);

const MAX_PICTURES = 100;
/** Players' pictures, by user id or social network id. The most recently used pictures come last. */
const headIcons = new Map<string, Photo>();

/** Values that are saved on the device: settings, tokens, and what the player has already seen. */
export const LocalStorage = {
  keys,

  /** Returns null if no value is saved. Numbers are returned as text, and true as "1". */
  getLocalData: readStoredText,

  saveLocalData(key: string, value: StorableValue) {
    writeStoredTexts(new Map([[key, toStoredText(value)]]));
  },

  /**
   * Saves several values: either all of them or none. `onSaved` is called once they are saved, which may be later if
   * the storage is full.
   */
  saveAllOrNone(values: Readonly<Record<string, StorableValue>>, onSaved: () => void) {
    writeStoredTexts(
      new Map(Object.entries(values).map(([key, value]) => [key, toStoredText(value)])),
      onSaved,
    );
  },

  /**
   * Returns a player's downloaded picture, or null. The 100 most recently used pictures are kept, but only in memory.
   */
  getHeadIcon(userId: string): Photo | null {
    const photo = headIcons.get(userId);
    if (photo) LocalStorage.cacheHeadIcon(userId, photo);
    return photo ?? null;
  },

  cacheHeadIcon(userId: string, photo: Photo) {
    headIcons.delete(userId);
    headIcons.set(userId, photo);
    const [oldestUserId] = headIcons.keys();
    if (headIcons.size > MAX_PICTURES) headIcons.delete(oldestUserId!);
  },

  /** Finds all storage keys that start with `prefix`, and returns the rest of each key. */
  findKeySuffixes(prefix: string): string[] {
    try {
      const keys = Object.keys(localStorage).filter((key) => key.startsWith(prefix));
      return keys.map((key) => key.slice(prefix.length));
    } catch {
      return [];
    }
  },

  /** Returns a saved integer, or `defaultValue` if there is none. */
  getNumber(key: string, defaultValue = 0): number {
    const number = Number.parseInt(LocalStorage.getLocalData(key) ?? '', 10);
    return Number.isNaN(number) ? defaultValue : number;
  },

  /** Whether a setting is on. Settings are on by default. */
  isOn: (key: string) => (LocalStorage.getLocalData(key) ?? '1') === '1',
};
