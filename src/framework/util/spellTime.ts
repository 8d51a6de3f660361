import type { TimeSpelling } from '#data/timeSpellings';

const DAY = 86_400;
const HOUR = 3600;

const UNITS = [
  [/\{(d+)\}/, DAY],
  [/\{(h+)\}/, HOUR],
  [/\{(m+)\}/, 60],
  [/\{(s+)\}/, 1],
] as const;

/** What is left of a time, in seconds, as `spelling` writes it. */
export function spellTime(seconds: number, { days, hours, minutes, over = minutes }: TimeSpelling): string {
  let left = Math.max(0, Math.floor(seconds));
  const whole = (left > DAY && days) || (left >= HOUR && hours) || (left > 0 ? minutes : over);
  return UNITS.reduce(
    (text, [unit, size]) =>
      text.replace(unit, (_, letters: string) => {
        const count = Math.floor(left / size);
        left %= size;
        return String(count).padStart(letters.length, '0');
      }),
    whole,
  );
}
