import { readArgs } from './args.js';
import { installPackages } from './install.js';

const USAGE = `
Saves a screenshot of one screen or page. With --wait, it first waits until the JavaScript expression JS is true:
  npm run shot -- [PATH] [--size 1136x640] [--wait JS] [--click x,y ...] [--out shot.png]
  npm run shot -- "gallery.html?open=ALERT"`;

const { values, positionals } = readArgs(USAGE, {
  size: { type: 'string', default: '1136x640' },
  wait: { type: 'string' },
  click: { type: 'string', multiple: true, default: [] },
  out: { type: 'string', default: 'shot.png' },
});
installPackages();
const { launchBrowser } = await import('./browser.js');
const { LOADING_TIMEOUT, collectProblems, serveSources, waitUntilReady } = await import('./page.js');

const [width, height] = values.size.split('x').map(Number);
const [server, browser] = await Promise.all([serveSources(), launchBrowser()]);
try {
  const page = await browser.newPage({ viewport: { width, height } });
  page.setDefaultTimeout(LOADING_TIMEOUT);
  const problems = collectProblems(page);
  await page.goto(server.address + (positionals[0] ?? '').replace(/^\//, ''));
  await waitUntilReady(page, values.wait).catch((error) => problems.push(error.message));
  for (const position of values.click) {
    await page.mouse.click(...position.split(',').map(Number));
    // Popups take a moment to open.
    await page.waitForTimeout(400);
  }
  // Disabled animations jump to their end, so the game has completely faded in.
  await page.screenshot({ path: values.out, animations: 'disabled' });
  console.log(`Saved ${values.out}`);
  // The gallery records the requests that its screen has sent to the server.
  for (const message of await page.evaluate(() => globalThis.sent ?? [])) console.log(`→ ${message}`);
  for (const problem of problems) console.log(`✗ ${problem}`);
  process.exitCode = problems.length ? 1 : 0;
} finally {
  await browser.close();
  await server.close();
}
