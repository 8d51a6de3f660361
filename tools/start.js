import { install } from './install.js';

install();
const { createServer, runnerImport } = await import('vite');
const { module: game } = await runnerImport('./server/start.ts');
const starting = game.startServer({
  file: '.players/players.db',
  settings: { rivalAfter: 3, ...game.readSettings(process.argv.slice(2)) },
});
const { port } = await starting.catch((error) => {
  if (!(error instanceof game.UnusableFile)) throw error;
  console.error(`\n  ${error.message}\n`);
  process.exit(1);
});
const server = await createServer({
  define: { 'import.meta.env.VITE_SERVER_PORT': JSON.stringify(port) },
});
await server.listen();
console.log(`\n  The game is ready: ${server.resolvedUrls.local[0]}\n`);
