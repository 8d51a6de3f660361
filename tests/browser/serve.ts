import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';
import { launchShared } from '../../tools/browser.js';

declare module 'vitest' {
  export interface ProvidedContext {
    address: string;
    browser: string;
  }
}

/** Browser tests run against the game as it ships, all in one browser. */
export default async function serve(project: TestProject) {
  const outDir = 'node_modules/.game';
  const launching = launchShared();
  await build({
    logLevel: 'warn',
    build: { outDir, emptyOutDir: true },
    // Each test starts a game server of its own, and tells its pages.
    define: { 'import.meta.env.VITE_SERVER_PORT': 'globalThis.serverPort' },
  });
  const server = await preview({
    logLevel: 'warn',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  });
  project.provide('address', server.resolvedUrls!.local[0]!);
  const browser = await launching;
  project.provide('browser', browser.wsEndpoint());
  return () => Promise.all([server.close(), browser.close()]);
}
