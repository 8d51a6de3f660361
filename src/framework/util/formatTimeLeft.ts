import { DAY, HOUR } from '#data/time';
import type { TimeFormat } from '#data/timeFormats';

/**
 * The placeholder for each unit of time, with the unit's length in seconds. The number of letters is the minimum number
 * of digits: "{hh}" shows five hours as "05".
 */
const UNITS = [
  [/\{(d+)\}/, DAY],
  [/\{(h+)\}/, HOUR],
  [/\{(m+)\}/, 60],
  [/\{(s+)\}/, 1],
] as const;

function choosePattern(seconds: number, format: TimeFormat): string {
  const { days, includesOneDay, hours, minutes, ended = minutes } = format;
  const hasDays = seconds > DAY || (includesOneDay && seconds === DAY);
  if (hasDays && days) return days;
  if (seconds >= HOUR && hours) return hours;
  return seconds > 0 ? minutes : ended;
}

/** Formats a remaining time in seconds, for example as "2d 05h" or "04:12". */
export function formatTimeLeft(seconds: number, format: TimeFormat): string {
  let remainingSeconds = Math.max(0, Math.floor(seconds));
  let text = choosePattern(remainingSeconds, format);
  for (const [placeholder, unitSeconds] of UNITS) {
    const letters = placeholder.exec(text)?.[1];
    if (!letters) continue;
    const count = Math.floor(remainingSeconds / unitSeconds);
    remainingSeconds %= unitSeconds;
    text = text.replace(placeholder, String(count).padStart(letters.length, '0'));
  }
  return text;
}
