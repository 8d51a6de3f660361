import type { S2C_SpinValue } from '#network/protocol/generated/messages';

export const SEGMENT = 30;
const TURN = 360;
const HIGHEST_VIP = 6;

/** A segment of the wheel with the multipliers, and the VIP level that it requires. 0 means that it requires none. */
export interface Multiplier {
  readonly vip: number;
  readonly times: number;
}

/**
 * The prize that the server has chosen, and its segments on both wheels. Segments are counted from 0, and -1 means
 * none.
 */
export interface Prize {
  readonly coins: number;
  readonly times: number;
  readonly segment: number;
  readonly timesSegment: number;
  /**
   * The multiplier at which the wheel stops. If it requires a higher VIP level than the player has, it does not count.
   */
  readonly shown: Multiplier;
}

const toMultiplier = ({ is }: S2C_SpinValue['times']): Multiplier => ({ vip: is[1] ?? 0, times: is[2] ?? 0 });

export const coinsOf = ({ spincoins }: S2C_SpinValue) => Object.values(spincoins);
export const multipliersOf = ({ spintimes }: S2C_SpinValue) => Object.values(spintimes).map(toMultiplier);

/**
 * Reads the server's prize. If the player has won no multiplier and `isTeasing` is true, the wheel stops at one of a
 * higher VIP level.
 */
export function readPrize(
  wheel: S2C_SpinValue,
  vip: number,
  isTeasing: boolean,
  random = Math.random,
): Prize {
  const { coins } = wheel;
  const won = toMultiplier(wheel.times);
  const times = won.times || 1;
  const multipliers = multipliersOf(wheel);
  const above = vip + 1 + Math.floor(random() * (HIGHEST_VIP - vip));
  const level = vip < HIGHEST_VIP ? above : won.vip;
  const timesSegment = multipliers.findIndex((segment) =>
    times === 1 && isTeasing ? segment.vip === level : segment.times === times,
  );
  return {
    coins,
    times,
    segment: Math.max(0, coinsOf(wheel).lastIndexOf(coins)),
    timesSegment,
    shown: multipliers[timesSegment] ?? { vip: level, times },
  };
}

/**
 * Returns by how many degrees a wheel has to turn until a segment is below the pointer. `turned` is how far it has
 * turned already.
 */
export const wayToSegment = (turned: number, segment: number) =>
  TURN * (Math.floor(turned / TURN) + 1) + SEGMENT * segment - turned;
