import { timeSpellings } from '#data/timeSpellings';
import type { LabelStyle } from '#engine/label';
import { Countdown } from '../widgets/Countdown';
import { textOf, type Look, type TextProps } from './text';

/** The time until its `end`, written in one of the game's ways. */
export function countdown(
  spelling: keyof typeof timeSpellings,
  look?: Look,
  props?: TextProps,
  special?: Partial<LabelStyle>,
): Countdown {
  const made = textOf(Countdown, '', look, props, special);
  made.spelling = timeSpellings[spelling];
  return made;
}
