import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  export interface ProvidedContext {
    address: string;
  }
}

/** Browser tests run against the game as it ships. */
export default async function serve(project: TestProject) {
  const outDir = 'node_modules/.game';
  await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } });
  const server = await preview({
    logLevel: 'warn',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  });
  project.provide('address', server.resolvedUrls!.local[0]!);
  return () => server.close();
}
