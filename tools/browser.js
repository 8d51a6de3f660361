import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

/** Where an installed browser may be found on systems that the packaged one is not made for. */
const INSTALLED = [
  '/usr/bin/chromium',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

/** Where the packaged one is unpacked. New packages take it with them. */
const PACKAGES = fileURLToPath(new URL('../node_modules', import.meta.url));
const UNPACKED = `${PACKAGES}/.browser`;

/** The package unpacks to the temporary folder of its process, and there its letters are looked for. */
const UNPACK = `import('@sparticuz/chromium').then(({ default: packaged }) => packaged.executablePath())`;
const FONTS =
  '<fontconfig><dir prefix="relative">.</dir><cachedir prefix="xdg">fontconfig</cachedir></fontconfig>';

/** Several may unpack at the same time: each does so aside, and what has its name is whole. */
async function unpack() {
  if (existsSync(UNPACKED)) return;
  const aside = mkdtempSync(`${UNPACKED}-`);
  try {
    // With the first variable it unpacks the libraries that a bare system lacks.
    const env = { ...process.env, AWS_EXECUTION_ENV: 'AWS_Lambda_nodejs20.x', TMPDIR: aside };
    const child = spawn(process.execPath, ['-e', UNPACK], { cwd: PACKAGES, env, stdio: 'inherit' });
    const code = await new Promise((done, fail) => child.on('error', fail).on('close', done));
    if (code !== 0) throw new Error('The packaged browser could not be unpacked: see above.');
    writeFileSync(`${aside}/fonts/fonts.conf`, FONTS);
    renameSync(aside, UNPACKED);
  } catch (error) {
    // Another was faster.
    if (!existsSync(UNPACKED)) throw error;
  } finally {
    rmSync(aside, { recursive: true, force: true });
  }
}

/** The browser that `CHROMIUM` names, the packaged one on Linux, or an installed one; without a window. */
async function findBrowser() {
  if (process.env.CHROMIUM) return { executablePath: process.env.CHROMIUM };
  if (process.platform !== 'linux') {
    const executablePath = INSTALLED.find((path) => existsSync(path));
    if (!executablePath) throw new Error('No Chrome or Chromium found: name one in the variable CHROMIUM.');
    return { executablePath };
  }
  await unpack();
  const { default: packaged } = await import('@sparticuz/chromium');
  const libraries = [`${UNPACKED}/al2023/lib`, process.env.LD_LIBRARY_PATH].filter(Boolean).join(':');
  return {
    executablePath: `${UNPACKED}/chromium`,
    args: packaged.args.filter((option) => option !== '--single-process'),
    env: { ...process.env, LD_LIBRARY_PATH: libraries, FONTCONFIG_PATH: `${UNPACKED}/fonts` },
  };
}

export const launch = async () => chromium.launch(await findBrowser());

/** One that other processes join by its address. */
export const launchShared = async () =>
  chromium.launchServer({ ...(await findBrowser()), host: '127.0.0.1' });
