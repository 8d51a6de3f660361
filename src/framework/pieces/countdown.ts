import { timeSpellings } from '#data/timeSpellings';
import { Countdown } from '../widgets/Countdown';
import { textOf, type Look, type TextProps } from './text';

/** The time until its `end`, written in one of the game's ways. */
export function countdown(spelling: keyof typeof timeSpellings, look?: Look, props?: TextProps): Countdown {
  const made = textOf(Countdown, '', look, props);
  made.spelling = timeSpellings[spelling];
  return made;
}
