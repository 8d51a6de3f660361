import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

/** Usual paths of Chrome and Chromium on systems other than Linux. The packaged browser runs only on Linux. */
const BROWSER_PATHS = [
  '/usr/bin/chromium',
  '/usr/bin/google-chrome',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
];

/**
 * The packaged browser is unpacked inside `node_modules`. `npm ci` deletes that folder, so the browser is unpacked
 * again after each update of the packages.
 */
const NODE_MODULES = fileURLToPath(new URL('../node_modules', import.meta.url));
const BROWSER_FOLDER = `${NODE_MODULES}/.browser`;

/**
 * Runs in a child process with its own temporary folder because the package unpacks the browser and its fonts there.
 */
const UNPACK_SCRIPT = `import('@sparticuz/chromium').then(({ default: packaged }) => packaged.executablePath())`;
const FONTS_CONFIG =
  '<fontconfig><dir prefix="relative">.</dir><cachedir prefix="xdg">fontconfig</cachedir></fontconfig>';

/**
 * Unpacks the packaged browser if that has not been done yet. Several processes may do this at the same time, so each
 * unpacks into its own folder and renames it when it is complete.
 */
async function unpackBrowser() {
  if (existsSync(BROWSER_FOLDER)) return;
  const temporaryFolder = mkdtempSync(`${BROWSER_FOLDER}-`);
  try {
    // `AWS_EXECUTION_ENV` makes the package also unpack system libraries, which minimal Linux systems lack.
    const env = { ...process.env, AWS_EXECUTION_ENV: 'AWS_Lambda_nodejs20.x', TMPDIR: temporaryFolder };
    const child = spawn(process.execPath, ['-e', UNPACK_SCRIPT], {
      cwd: NODE_MODULES,
      env,
      stdio: 'inherit',
    });
    const exitCode = await new Promise((done, fail) => child.on('error', fail).on('close', done));
    if (exitCode !== 0) throw new Error('The packaged browser could not be unpacked: see above.');
    writeFileSync(`${temporaryFolder}/fonts/fonts.conf`, FONTS_CONFIG);
    renameSync(temporaryFolder, BROWSER_FOLDER);
  } catch (error) {
    // The rename fails if another process was faster. That is not an error.
    if (!existsSync(BROWSER_FOLDER)) throw error;
  } finally {
    rmSync(temporaryFolder, { recursive: true, force: true });
  }
}

/**
 * Returns launch options for a headless browser: the one named by the environment variable `CHROMIUM`, or else the
 * packaged browser on Linux and an installed one on other systems.
 */
async function getLaunchOptions() {
  if (process.env.CHROMIUM) return { executablePath: process.env.CHROMIUM };
  if (process.platform !== 'linux') {
    const executablePath = BROWSER_PATHS.find((path) => existsSync(path));
    if (!executablePath)
      throw new Error('No Chrome or Chromium found. Set the CHROMIUM variable to its path.');
    return { executablePath };
  }
  await unpackBrowser();
  const { default: packagedBrowser } = await import('@sparticuz/chromium');
  const libraries = [`${BROWSER_FOLDER}/al2023/lib`, process.env.LD_LIBRARY_PATH].filter(Boolean).join(':');
  return {
    executablePath: `${BROWSER_FOLDER}/chromium`,
    args: packagedBrowser.args.filter((option) => option !== '--single-process'),
    env: { ...process.env, LD_LIBRARY_PATH: libraries, FONTCONFIG_PATH: `${BROWSER_FOLDER}/fonts` },
  };
}

export const launchBrowser = async () => chromium.launch(await getLaunchOptions());

/** Starts a browser that other processes can connect to. */
export const launchBrowserServer = async () =>
  chromium.launchServer({ ...(await getLaunchOptions()), host: '127.0.0.1' });
