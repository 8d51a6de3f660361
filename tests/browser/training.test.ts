import { afterAll, expect, it } from 'vitest';
import type { RezUrideScene } from '#game/scene/RezUrideScene';
import { closeBrowser, onPage, openGame } from './game';
import { playUntil } from './player';

afterAll(closeBrowser);

const END_VIEWS = ['RezUrideWinView', 'RezUrideLoseView'];

it('a whole game against the computer leads to its end and into the next one', async () => {
  const { page, problems, close } = await openGame();
  await page.waitForFunction('globalThis.isReady');
  await page.mouse.click(...onPage(page, 312, -155));
  await page.waitForFunction(() => scenes.current?.getComponentByName('RezUrideScene'));

  const end = await playUntil(page, ...END_VIEWS);
  const result = await page.evaluate(() => {
    const { controller } = scenes.current!.getComponentByName('RezUrideScene') as RezUrideScene;
    const seats = [controller.centerSeat, ...controller.arrSeat];
    return {
      points: seats.map(({ trUser }) => trUser!.trProfile.ginPoints),
      tokens: Number(localStorage.getItem('GIN_RUMMY_TOKENS')),
    };
  });
  const hasWon = end === 'RezUrideWinView';
  expect(Math.max(...result.points)).toBeGreaterThanOrEqual(50);
  expect(result.points[0]! > result.points[1]!).toBe(hasWon);
  expect(result.tokens).toBe(10_000 - 1000 + (hasWon ? 1800 : 0));
  expect(problems).toEqual([]);
  await close();
}, 120_000);
