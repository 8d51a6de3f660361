import { Command } from '#data/Command';
import { TIMED_ITEMS } from '#data/timedItems';
import { AD_REWARD_TYPE } from '#data/VornixConfig';

/** Features that can be unlocked for a limited time, with the numbers that the reward view uses for them. */
export const TIMED_ITEM_ICON = { PRIVATE: 0, AUTO_SORT: 1, DISCARD_READER: 2 } as const;

/**
 * Features that can be unlocked for a limited time, keyed by the server's number for each. Each entry contains the
 * request that buys the feature for diamonds, the video that unlocks it for a day, the fields that hold its prices and
 * end time, and the event that reports the unlock.
 */
export const timedItems = {
  [TIMED_ITEMS.PRIVATE]: {
    icon: TIMED_ITEM_ICON.PRIVATE,
    command: 'privateexhange',
    video: AD_REWARD_TYPE.PRIVATE,
    prices: 'privateRoomUnlockConfig',
    end: 'privateRoomCloseTime',
    unlocked: Command.UI_CMD_PRIVATE_UNLOCK,
  },
  [TIMED_ITEMS.AUTO_SORT]: {
    icon: TIMED_ITEM_ICON.AUTO_SORT,
    command: 'autosortexhange',
    video: AD_REWARD_TYPE.AUTO_SORT,
    prices: 'autoSortUnlockConfig',
    end: 'autoSortCloseTime',
    unlocked: Command.UI_CMD_AUTOSORT_UNLOCK,
  },
  [TIMED_ITEMS.DISCARD_READER]: {
    icon: TIMED_ITEM_ICON.DISCARD_READER,
    command: 'showcardsexhange',
    video: AD_REWARD_TYPE.SHOW_CARD,
    prices: 'discardUnlockConfig',
    end: 'showCardsCloseTime',
    unlocked: Command.UI_CMD_DISCARDREADER_UNLOCK,
  },
} as const;

export type TimedType = keyof typeof timedItems;
export type TimedItem = (typeof timedItems)[TimedType];
