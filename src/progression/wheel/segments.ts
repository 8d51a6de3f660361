import type { S2C_SpinValue } from '#network/protocol/generated/messages';

export const SEGMENT = 30;
const TURN = 360;
const HIGHEST_VIP = 6;

/** A segment of the wheel of multipliers, and the VIP level that it takes; 0 is for everybody. */
export interface Multiplier {
  readonly vip: number;
  readonly times: number;
}

/** What the server has decided, and where that stands on the wheels. Segments count from 0; -1 is none. */
export interface Prize {
  readonly coins: number;
  readonly times: number;
  readonly segment: number;
  readonly timesSegment: number;
  /** The multiplier at which the wheel stops. It may be one that the player's VIP level does not bring. */
  readonly shown: Multiplier;
}

const toMultiplier = ({ is }: S2C_SpinValue['times']): Multiplier => ({ vip: is[1] ?? 0, times: is[2] ?? 0 });

export const coinsOf = ({ spincoins }: S2C_SpinValue) => Object.values(spincoins);
export const multipliersOf = ({ spintimes }: S2C_SpinValue) => Object.values(spintimes).map(toMultiplier);

/** Whoever has won no multiplier stops at one of a higher VIP level, if `isTeasing`. */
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

/** Degrees to where a segment is below the pointer, after at least what has been `turned`. */
export const wayToSegment = (turned: number, segment: number) =>
  TURN * (Math.floor(turned / TURN) + 1) + SEGMENT * segment - turned;
