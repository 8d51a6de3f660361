import { existsSync } from 'node:fs';
import { chromium } from 'playwright-core';

/** Where an installed browser may be found on systems that the packaged one is not made for. */
const INSTALLED = [
  '/usr/bin/chromium',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

/** Starts a browser without a window: the one that `CHROMIUM` names, the packaged one on Linux, or an installed one. */
export async function launch(options = {}) {
  if (process.env.CHROMIUM) return chromium.launch({ executablePath: process.env.CHROMIUM, ...options });
  if (process.platform !== 'linux') {
    const executablePath = INSTALLED.find((path) => existsSync(path));
    if (!executablePath) throw new Error('No Chrome or Chromium found: name one in the variable CHROMIUM.');
    return chromium.launch({ executablePath, ...options });
  }
  // With this the package unpacks the libraries that a bare system lacks.
  process.env.AWS_EXECUTION_ENV ??= 'AWS_Lambda_nodejs20.x';
  const { default: packaged } = await import('@sparticuz/chromium');
  const args = packaged.args.filter((option) => option !== '--single-process');
  return chromium.launch({ executablePath: await packaged.executablePath(), args, ...options });
}
