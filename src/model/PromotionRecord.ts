import { HOUR } from '#data/time';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import type { S2C_PromoteInfo } from '#network/protocol/generated/messages';
import type { LayoutElement } from '#rules/features/promotionLayout';
import { now } from './now';
import { readStoredObject, saveStoredObject } from './storedObjects';

/**
 * Where an element of a promotion is shown: in its popup, or on its page in the store. `TALL_PAGE` is for tall screens.
 */
export const LAYOUT = { POPUP: 1, PAGE: 2, TALL_PAGE: 3 } as const;
export type Layout = (typeof LAYOUT)[keyof typeof LAYOUT];

interface PromotionRules {
  /**
   * The promotion is shown for `duration` hours. `interval` is the shortest and the longest pause before it is shown
   * again, also in hours.
   */
  duration?: number;
  interval?: [least: number, most: number];
  /** 1 for promotions that take turns. Only one of them is shown at a time, for `limittime` minutes. */
  choice?: number;
  limittime?: number;
  is_click_popup?: boolean | number;
  /** Number of the promotion's group. Only promotions of the lowest group open automatically. */
  id?: number;
  no_countdown_label?: boolean | number;
}

/** A special offer with the layout and rules that the server has sent. */
export interface PromotionRecord extends Omit<S2C_PromoteInfo, 'uiConfig' | 'ruleConfig'> {
  uiCfg: LayoutElement[];
  ruleConfig: PromotionRules;
}

/** Parses JSON from the server, which can contain stray line breaks, tabs and backslashes. */
const parseServerJson = (text: string) => JSON.parse(text.replace(/[\r\n\t\\]/g, '')) as unknown;

/** Reads a promotion from the server. Returns null if it is invalid, or during the pause before it is shown again. */
export function readPromotion({ uiConfig, ruleConfig, ...info }: S2C_PromoteInfo): PromotionRecord | null {
  try {
    const { children } = parseServerJson(uiConfig ?? '') as { children: LayoutElement[] };
    if (!children.every(Boolean)) throw new TypeError('There is no layout');
    const rules = (ruleConfig ? parseServerJson(ruleConfig) : {}) as PromotionRules;
    const promotion = { ...info, uiCfg: children, ruleConfig: rules };
    const { duration, interval } = rules;
    if (!duration || !interval || interval.length < 2) return promotion;
    const storageKey = `${LocalStorage.keys.PROMOTION_SHOW_TIME}${info.id}`;
    const endTime = updateOfferPeriod(storageKey, duration * HOUR, interval);
    return endTime === null ? null : { ...promotion, time: endTime };
  } catch (error) {
    LogUtil.err('PromotionProfile', 'There is error parse promotion UI json on js', error);
    return null;
  }
}

/**
 * Returns when the current period of a promotion ends, or null during a pause. Starts a new period after the pause. The
 * stored times are in milliseconds.
 */
function updateOfferPeriod(
  storageKey: string,
  duration: number,
  [minPause, maxPause]: [number, number],
): number | null {
  const currentTime = now();
  const { starttime, nexttime } = readStoredObject<{ starttime: number; nexttime: number }>(storageKey);
  const currentEnd = Number(starttime) / 1000 + duration;
  if (currentTime < currentEnd) return currentEnd;
  if (currentTime < Number(nexttime) / 1000) return null;
  const newEnd = currentTime + duration;
  const pause = HOUR * (minPause + (maxPause - minPause) * Math.random());
  saveStoredObject(storageKey, {
    starttime: Math.floor(currentTime * 1000),
    nexttime: Math.ceil((newEnd + pause) * 1000),
  });
  return newEnd;
}
