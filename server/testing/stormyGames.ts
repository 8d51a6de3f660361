import { equal } from 'node:assert/strict';
import { GAME_TYPE } from '#game/table/variants';
import { realTime } from '../clock';
import { NO_PAUSES } from '../referee/times';
import type { TableClock } from '../tables/types';
import { playTwice } from './playFor';
import { weather } from './storm';

/** Whoever is gone loses soon. */
const hurried: TableClock = { ...realTime, after: (seconds, step) => realTime.after(seconds / 100, step) };
/** What both pay for a game and the winner does not get. */
const STAKES_KEPT = 100;

/** Two guests play all variants in bad weather. Throws unless every coin is where it belongs. */
export async function playStormyGames(seed: number, rounds: number) {
  const steps = Object.values(GAME_TYPE).map(
    (variant) => (guests: Parameters<typeof playTwice>[0], random: () => number) =>
      playTwice(guests, variant, 10, random),
  );
  const options = { times: NO_PAUSES, clock: hurried };
  const { coins, won, met } = await weather(steps, seed, rounds, options);
  const lost = 400_000 - coins.reduce((sum, each) => sum + each);
  equal(lost, won * STAKES_KEPT, 'each finished game costs both together the same');
  return { ...met, won };
}
