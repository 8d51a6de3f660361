import { ok } from 'node:assert/strict';
import { productId } from '#data/GameData';
import { Unreachable } from '../Guest';
import { claim, pay } from '../pay';
import type { Change, Customer, Deed } from './Customer';

/** None of them depends on the player's VIP level. */
const PACKS = [
  { item: 'eventpack', goods: { coins: 6_000_000 } },
  { item: '50diamonds', goods: { diamonds: 50 } },
  { item: '260diamonds', goods: { diamonds: 260 } },
];

export async function buy(customer: Customer) {
  const { guest, port } = customer;
  const { item, goods } = customer.pick(PACKS);
  const { i: payload } = await guest.ask('buy', { i: 1 });
  const tell = customer.venture([goods, {}]);
  const isNoted = await pay(port, payload, productId('android', item)).catch(() => {
    throw new Unreachable('The store reaches nobody');
  });
  ok(isNoted, `${item} is for sale, and could not be paid for`);
  // From now on it is owed to him, whatever happens.
  tell(goods);
  await claim(guest, payload);
}

/** Something that may be due to him. He is told how much it is. */
const fetch =
  (ask: (guest: Customer['guest']) => Promise<Change>): Deed =>
  async (customer) => {
    const tell = customer.venture(null);
    tell(await ask(customer.guest));
  };

export const CLAIMS: readonly Deed[] = [
  fetch(async (guest) => {
    await guest.ask('getZoneMessage', { is: [] });
    const { chips } = await guest.ask('spin');
    return { coins: chips?.change };
  }),
  fetch(async (guest) => ({ coins: (await guest.ask('advchips')).add_chips })),
  fetch(async (guest) => {
    const { levels } = await guest.ask('claimlevelup');
    return { coins: Object.values(levels).reduce((sum, { amount }) => sum + amount, 0) };
  }),
  fetch(async (guest) => {
    const { notifications } = await guest.ask('notificationlist');
    const ids = Object.values(notifications).map(({ id }) => id);
    const { chips, diamond } = await guest.ask('acceptnotification', { is: ids });
    return { coins: chips?.change, diamonds: diamond?.change };
  }),
  fetch(async (guest) => {
    const { i: relief } = await guest.ask('broken');
    guest.send('acceptbroken', { i: 1 });
    await guest.ask('reconnectStatus');
    return { coins: relief ?? 0 };
  }),
];

export async function give({ guest }: Customer) {
  const { onlinefriend, offlinefriend } = await guest.ask('friendlist', { i: false });
  for (const { userinfo } of [...Object.values(onlinefriend), ...Object.values(offlinefriend)])
    guest.send('sendchip', { amount: 100, userId: userinfo.id });
}
