import { expect, it } from 'vitest';
import { openServer } from './server';
import { arrive, logIn, openGame, press, showsCoins, tapPart } from './game';

it('coins that are bought fly into the bar', async () => {
  const server = await openServer({ port: 0 });
  const { page, problems, close } = await openGame({ server: server.port, isKnown: true, isHurried: true });
  await logIn(page);
  await arrive(page, 'RezUrideLobbyScene');
  await tapPart(page, 'RezUrideLobbyScene', 'creditBar');
  await press(page, '$19.99');
  await press(page, 'Pay');
  await showsCoins(page, 3_200_000);
  expect(problems).toEqual([]);
  await close();
  await server.close();
});
