import { equal, ok } from 'node:assert/strict';
import { flowerPrices } from '#model/events/flowerPrices';
import { realTime } from '../clock';
import type { Guest } from './Guest';
import { weather, type Step } from './storm';

/** Something that a festival pays for. */
interface Claim {
  /** What is there to pay with, or to be claimed: it gets less with each claim. */
  left(guest: Guest): Promise<number>;
  take(guest: Guest): Promise<unknown>;
  /** By how much it may get less at once. */
  readonly costs?: readonly number[];
}

const ONCE = [1];
const countOf = (list: object, isCounted: (entry: { status: number }) => boolean) =>
  Object.values(list).filter((entry) => isCounted(entry as { status: number })).length;

const CLAIMS: readonly Claim[] = [
  {
    left: async (guest) => (await guest.ask('halloweenActivity')).candies ?? 0,
    async take(guest) {
      const { halloweenGift } = await guest.ask('halloweenActivity');
      await guest.ask('claimHalloweenActivity', {
        giftId: 1 + countOf(halloweenGift, ({ status }) => status === 1),
      });
    },
    costs: [100, 200, 300],
  },
  {
    left: async (guest) => (await guest.ask('getValentineAct')).curFlowers ?? 0,
    take: (guest) => guest.ask('claimValentineReward'),
    costs: [12, 24, 36, 21],
  },
  {
    left: async (guest) => Number(!(await guest.ask('getValentineAct')).claimBoxGift),
    take: (guest) => guest.ask('claimValentineGift'),
    costs: ONCE,
  },
  {
    left: async (guest) => (await guest.ask('motherday')).flowers ?? 0,
    take: (guest) => guest.ask('claimmotherday'),
    costs: flowerPrices,
  },
  {
    left: async (guest) => countOf((await guest.ask('newtaskgroups')).taskgroups, ({ status }) => status < 4),
    async take(guest) {
      const { taskgroups, key } = await guest.ask('newtaskgroups');
      await guest.ask('claimnewtask', { id: 1 + countOf(taskgroups, ({ status }) => status === 4), key });
    },
    costs: ONCE,
  },
  {
    // As long as the prize of an event waits, the box of the next one does not show.
    async left(guest) {
      const { endTime, claimBoxGift } = await guest.ask('getNewYearAct');
      return -endTime - Number(claimBoxGift);
    },
    take: (guest) => guest.ask('claimNewYearReward').catch(() => guest.ask('claimNewYearBoxGift')),
  },
];

const CLAIMS_OF_A_STEP = 40;
const ONE_RUN = 3 * 86_400_000;

/** Two guests claim all that festivals give, in bad weather. Throws unless each claim is booked whole, and once. */
export async function claimInFestivals(seed: number, rounds: number) {
  const faults: unknown[] = [];
  /** What somebody has asked for last, and how he stood before. */
  const open = new Map<string, { readonly claim: Claim; readonly left: number; readonly coins: number }>();
  let [ahead, won, claims] = [0, 0, 0];

  /** Whatever has become of his last claim, there is no half of it. */
  async function look(guest: Guest) {
    const before = open.get(guest.device);
    if (!before) return;
    const spent = before.left - (await before.claim.left(guest));
    open.delete(guest.device);
    try {
      if (spent) ok(before.claim.costs?.includes(spent) ?? spent > 0, `${spent} were spent at once`);
      else equal(guest.coins, before.coins, 'nothing was spent');
    } catch (error) {
      faults.push(error);
    }
    won += guest.coins - before.coins;
  }

  const claimAll: Step = async (guests, random) => {
    for (const guest of guests) await look(guest);
    // All festivals begin anew, and their ranks are settled.
    ahead += ONE_RUN;
    for (let number = 0; number < CLAIMS_OF_A_STEP; number++)
      for (const guest of guests) {
        const claim = CLAIMS[Math.floor(random() * CLAIMS.length)]!;
        open.set(guest.device, { claim, left: await claim.left(guest), coins: guest.coins });
        claims++;
        // Whoever has nothing to pay with is refused.
        await claim.take(guest).catch(() => {});
        await look(guest);
      }
  };
  const { met } = await weather([claimAll], seed, rounds, {
    settings: { events: 'all', eventItems: 2000, level: 3 },
    clock: { ...realTime, now: () => Date.now() + ahead },
  });
  if (faults.length) throw new AggregateError(faults, faults.map(String).join('\n'));
  return { ...met, won, claims };
}
