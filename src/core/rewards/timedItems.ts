import { Command } from '#data/Command';
import { TIMED_GOODS } from '#data/timedGoods';
import { AD_REWARD_TYPE } from '#data/VornixConfig';

/** What is unlocked for some time, as the reward view counts it. */
export const TIMED_ITEM = { PRIVATE: 0, AUTO_SORT: 1, DISCARD_READER: 2 } as const;

/**
 * The same by the server's numbers: the request that buys it for diamonds and the video that pays for a day of it, where
 * its prices and its end stand, and what says that it is unlocked.
 */
export const timedItems = {
  [TIMED_GOODS.PRIVATE]: {
    icon: TIMED_ITEM.PRIVATE,
    command: 'privateexhange',
    video: AD_REWARD_TYPE.PRIVATE,
    prices: 'privateRoomUnlockConfig',
    end: 'privateRoomCloseTime',
    unlocked: Command.UI_CMD_PRIVATE_UNLOCK,
  },
  [TIMED_GOODS.AUTO_SORT]: {
    icon: TIMED_ITEM.AUTO_SORT,
    command: 'autosortexhange',
    video: AD_REWARD_TYPE.AUTO_SORT,
    prices: 'autoSortUnlockConfig',
    end: 'autoSortCloseTime',
    unlocked: Command.UI_CMD_AUTOSORT_UNLOCK,
  },
  [TIMED_GOODS.DISCARD_READER]: {
    icon: TIMED_ITEM.DISCARD_READER,
    command: 'showcardsexhange',
    video: AD_REWARD_TYPE.SHOW_CARD,
    prices: 'discardUnlockConfig',
    end: 'showCardsCloseTime',
    unlocked: Command.UI_CMD_DISCARDREADER_UNLOCK,
  },
} as const;

export type TimedType = keyof typeof timedItems;
export type TimedItem = (typeof timedItems)[TimedType];
