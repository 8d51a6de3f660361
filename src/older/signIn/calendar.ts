import { GameData } from '#data/GameData';
import { now } from '#model/now';

const DAYS = 7;
export const days = Array.from({ length: DAYS }, (_, index) => index + 1);

/** How a day stands, after so many days in a row and with so many seconds until the next. */
export function readDay(day: number, streak: number, timeLeft: number) {
  const isToday =
    (day === streak + 1 && timeLeft === 0) ||
    (day === streak && timeLeft > 0) ||
    (day === DAYS && streak === DAYS) ||
    (streak === 0 && day === 1);
  return { isToday, isSigned: day <= streak };
}

/** How long in a row the player has come, and how many seconds are left until he may claim again. */
export function readStreak(user: { signinContinuesDay: number; nextSignInTime: number } | null) {
  return {
    streak: Math.min(DAYS, user?.signinContinuesDay ?? 1),
    timeLeft: Math.max(0, Math.floor((user?.nextSignInTime ?? 0) - now())),
  };
}

export const coinsOf = (day: number) => GameData.dailySignInBonus[day - 1] ?? 0;

/** Of the day after the streak. */
export const nextCoins = (streak: number) => coinsOf(Math.min(streak, DAYS - 1) + 1);
