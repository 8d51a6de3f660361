import { ok } from 'node:assert/strict';
import { GAME_TYPE } from '#game/table/variants';
import { hurried } from '../clock';
import { NO_PAUSES } from '../referee/times';
import type { Guest } from './Guest';
import { playTwice } from './playFor';
import { weather, type Step } from './storm';

type Claim = (guest: Guest) => Promise<unknown>;

async function spin(guest: Guest) {
  await guest.ask('getZoneMessage', { is: [] });
  await guest.ask('reconnectStatus');
  await guest.ask('spin');
}

/** What each day gives to whoever has played. */
const CLAIMS: readonly Claim[] = [(guest) => guest.ask('claimonlinebonus'), spin];

/** So many in each step. */
const DAYS = 4;

/** Two guests take it in bad weather. `beginDay` leads to the next noon. Throws unless every coin is where it belongs. */
export async function claimInStorm(seed: number, rounds: number, beginDay: () => void) {
  let paid = 0;
  async function claimOnce(guest: Guest, take: Claim) {
    const before = guest.coins;
    await take(guest);
    ok(guest.coins > before, 'whatever is granted brings coins');
    paid++;
  }
  const claim: Step = async (guests, random) => {
    // The first step is taken in calm weather.
    if (!paid) await playTwice(guests, GAME_TYPE.KNOCK_AND_GIN, 10, random);
    for (let day = 0; day < DAYS; day++) {
      beginDay();
      for (const guest of guests) for (const take of CLAIMS) await claimOnce(guest, take);
    }
  };
  const options = { times: NO_PAUSES, clock: hurried(100) };
  const { met } = await weather([claim], seed, rounds, options);
  return { ...met, paid };
}
