import { DAY, HOUR } from '#data/time';
import type { TimeFormat } from '#data/timeFormats';

const UNITS = [
  [/\{(d+)\}/, DAY],
  [/\{(h+)\}/, HOUR],
  [/\{(m+)\}/, 60],
  [/\{(s+)\}/, 1],
] as const;

/** Formats a remaining time in seconds, for example as "2d 05h" or "04:12". */
export function formatTimeLeft(seconds: number, format: TimeFormat): string {
  const { days, includesOneDay, hours, minutes, ended = minutes } = format;
  let left = Math.max(0, Math.floor(seconds));
  const hasDays = left > DAY || (includesOneDay && left === DAY);
  const pattern = (hasDays && days) || (left >= HOUR && hours) || (left > 0 ? minutes : ended);
  return UNITS.reduce(
    (text, [unit, size]) =>
      text.replace(unit, (_, letters: string) => {
        const count = Math.floor(left / size);
        left %= size;
        return String(count).padStart(letters.length, '0');
      }),
    pattern,
  );
}
