import { NO_PAUSES } from '../referee/times';
import { playTournament, SkippingClock } from './playTournament';
import { runFaultTest, type FaultTestStep } from './faultTest';

/**
 * Runs a fault test in which two guests play whole tournaments. Throws unless all balances match the saved
 * transactions.
 */
export async function testTournamentFaults(seed: number, rounds: number) {
  const clock = new SkippingClock();
  let prizes = 0;
  const step: FaultTestStep = async (guests, random) => {
    for (const prize of await playTournament(guests, random, clock)) prizes += prize;
  };
  const { faultCounts } = await runFaultTest([step], seed, rounds, { times: NO_PAUSES, clock });
  return { ...faultCounts, prizes };
}
