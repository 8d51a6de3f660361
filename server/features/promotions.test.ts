import { once } from 'node:events';
import { request, type IncomingMessage } from 'node:http';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DAY_MS } from '#data/time';
import { readPromotion } from '#model/PromotionRecord';
import { realClock } from '../clock';
import { startServer, type GameServer } from '../start';
import { logInGuest, type Guest } from '../testing/Guest';

let server: GameServer;
let ann: Guest;
let now: number;
beforeEach(async () => {
  // The first of three days on which special offers open automatically.
  now = 20_859 * DAY_MS;
  server = await startServer({ port: 0, clock: { ...realClock, now: () => now } });
  ann = await logInGuest('ann', server);
});
afterEach(() => server.close());

async function requestPath(path: string, body?: Record<string, string>) {
  const httpRequest = request({ port: server.port, path, method: body ? 'POST' : 'GET' });
  httpRequest.end(body && new URLSearchParams(body).toString());
  const [answer] = (await once(httpRequest, 'response')) as [IncomingMessage];
  answer.resume();
  return answer.statusCode;
}

const offers = async () =>
  Object.values((await ann.request('promotelist')).promotes).map((info) => readPromotion(info)!);

test('the server provides the layouts and pictures of special offers', async () => {
  for (const { uiCfg, icon } of await offers()) {
    expect(new Set(uiCfg.map(({ type }) => type))).toEqual(new Set([1, 2, 3]));
    const pictures = new Set([icon!, ...uiCfg.flatMap(({ image_url }) => image_url ?? [])]);
    for (const picture of pictures) {
      const { port, pathname } = new URL(picture);
      expect([picture, Number(port), await requestPath(pathname)]).toEqual([picture, server.port, 200]);
    }
  }
  for (const path of ['/pictures/desk.ts', '/pictures/../desk.ts']) expect(await requestPath(path)).toBe(426);
});

test('players can claim the bonus for an app store review only once, and only from level 3', async () => {
  await expect(ann.request('claimratebonus')).rejects.toThrow('level 3');
  server.players.changeTraits(ann.userId, { level: 3 });
  ann.send('claimratebonus');
  ann.send('claimratebonus');
  await ann.request('promotelist');
  expect(server.players.get(ann.userId).coins).toBe(205_000);
});

test('buying a special offer delivers its coins and marks it as bought', async () => {
  const [first] = await offers();
  const { i: payload } = await ann.request('buy', { i: 4 });
  expect(await requestPath('/paid', { payload, product: first!.goods[1]!.product_id! })).toBe(204);
  const bought = await ann.request('facebookBuy', { facebookAppId: '', orderId: payload, cn: '' });
  expect(bought).toMatchObject({ id: first!.id, goodid: 1 });
  expect(ann.coins).toBe(700_000);
  expect((await offers()).map(({ goods }) => goods[1]!.buyCount)).toEqual([1, 0]);
});

test("special offers open automatically on certain days, but not on the player's first day", async () => {
  const { players } = server;
  const opens = async () => (await offers()).some(({ ruleConfig }) => ruleConfig.is_click_popup);
  const { statistics } = players.get(ann.userId);
  players.changeTraits(ann.userId, { statistics: { ...statistics, hands: 1 } });
  expect(await opens()).toBe(false);
  now += DAY_MS;
  expect(await opens()).toBe(true);
  now += 3 * DAY_MS;
  expect(await opens()).toBe(false);
});
