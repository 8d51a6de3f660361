import { HOUR } from '#data/time';
import { LocalStorage } from '#framework/util/LocalStorage';
import { LogUtil } from '#framework/util/LogUtil';
import type { S2C_PromoteInfo } from '#network/protocol/generated/messages';
import type { LayoutElement } from '#rules/house/promotions';
import { now } from './now';
import { readStored, saveStored } from './stored';

/** Where a part of a promotion's layout shows: in its popup, or on its page of the store. */
export const LAYOUT = { POPUP: 1, PAGE: 2, HIGH_PAGE: 3 } as const;
export type Layout = (typeof LAYOUT)[keyof typeof LAYOUT];

interface Rules {
  /** Hours that a show takes, and the least and most until the next. */
  duration?: number;
  interval?: [least: number, most: number];
  /** 1 for one of several that take turns, each for some minutes. */
  choice?: number;
  limittime?: number;
  is_click_popup?: boolean | number;
  /** Of those that may open by themselves, the lowest group does. */
  id?: number;
  no_countdown_label?: boolean | number;
}

/** An offer as the server composed it. */
export interface PromotionRecord extends Omit<S2C_PromoteInfo, 'uiConfig' | 'ruleConfig'> {
  uiCfg: LayoutElement[];
  ruleConfig: Rules;
}

/** The server's texts come with line breaks and backslashes that are no part of the JSON. */
const parse = (text: string) => JSON.parse(text.replace(/[\r\n\t\\]/g, '')) as unknown;

/** Null for an offer that pauses, and for one that cannot be read. */
export function readPromotion({ uiConfig, ruleConfig, ...info }: S2C_PromoteInfo): PromotionRecord | null {
  try {
    const { children } = parse(uiConfig ?? '') as { children: LayoutElement[] };
    if (!children.every(Boolean)) throw new TypeError('There is no layout');
    const rules = (ruleConfig ? parse(ruleConfig) : {}) as Rules;
    const promotion = { ...info, uiCfg: children, ruleConfig: rules };
    const { duration, interval } = rules;
    if (!duration || !interval || interval.length < 2) return promotion;
    const key = `${LocalStorage.keys.PROMOTION_SHOW_TIME}${info.id}`;
    const time = findShow(key, duration * HOUR, interval);
    return time === null ? null : { ...promotion, time };
  } catch (error) {
    LogUtil.err('PromotionProfile', 'There is error parse promotion UI json on js', error);
    return null;
  }
}

/** When the show under way ends; null in the pause after it. The device keeps its times in milliseconds. */
function findShow(key: string, duration: number, [least, most]: [number, number]): number | null {
  const time = now();
  const { starttime, nexttime } = readStored<{ starttime: number; nexttime: number }>(key);
  const end = Number(starttime) / 1000 + duration;
  if (time < end) return end;
  if (time < Number(nexttime) / 1000) return null;
  const pause = HOUR * (least + (most - least) * Math.random());
  saveStored(key, {
    starttime: Math.floor(time * 1000),
    nexttime: Math.ceil((time + duration + pause) * 1000),
  });
  return time + duration;
}
