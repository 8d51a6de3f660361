import { GameData } from '#data/GameData';
import { now } from '#model/now';

const DAY_COUNT = 7;
export const dayNumbers = Array.from({ length: DAY_COUNT }, (_, index) => index + 1);

/**
 * Returns the state of a day in the daily bonus calendar. `streak` is the number of consecutive days, and `timeLeft` is
 * the number of seconds until the next bonus.
 */
export function getDayState(day: number, streak: number, timeLeft: number) {
  const isToday =
    (day === streak + 1 && timeLeft === 0) ||
    (day === streak && timeLeft > 0) ||
    (day === DAY_COUNT && streak === DAY_COUNT) ||
    (streak === 0 && day === 1);
  return { isToday, isSigned: day <= streak };
}

/** Returns the player's streak in days, and the seconds until the next bonus. */
export function getSignInState(user: { signinContinuesDay: number; nextSignInTime: number } | null) {
  return {
    streak: Math.min(DAY_COUNT, user?.signinContinuesDay ?? 1),
    timeLeft: Math.max(0, Math.floor((user?.nextSignInTime ?? 0) - now())),
  };
}

export const getDayCoins = (day: number) => GameData.dailySignInBonus[day - 1] ?? 0;

/** Returns the coins for the next day of the streak. */
export const getNextDayCoins = (streak: number) => getDayCoins(Math.min(streak, DAY_COUNT - 1) + 1);
