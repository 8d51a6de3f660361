import { afterAll, it } from 'vitest';
import { closeBrowser, onPage, openGame } from './game';
import { playUntil } from './player';
afterAll(closeBrowser);
it('film', async () => {
  const { page, problems, close } = await openGame();
  await page.waitForFunction('globalThis.isReady');
  await page.mouse.click(...onPage(page, 312, -155));
  await page.waitForFunction(() => scenes.current?.getComponentByName('RezUrideScene'));
  console.log(await playUntil(page, 'RezUrideResultCardsView'));
  for (let i = 0; i < 13; i++) {
    await page.screenshot({ path: `/tmp/real-${String(i).padStart(2, '0')}.png` });
    await page.evaluate(async () => { for (let s = 0; s < 8; s++) { loop.step(0.1); } await new Promise((r) => setTimeout(r, 50)); });
  }
  console.log(problems);
  await close();
}, 120_000);
