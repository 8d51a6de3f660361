import { installPackages } from './install.js';

installPackages();
const { createServer, runnerImport } = await import('vite');
const { module: game } = await runnerImport('./server/start.ts');
const args = process.argv.slice(2);
const settings = { rivalAfter: 3 };
if (args.includes('--help')) {
  console.log(`\n  npm start -- --coins 5000 --events all\n${game.describeSettings(settings)}\n`);
  process.exit();
}

const startGameServer = async () =>
  game.startServer({ file: '.players/players.db', settings: { ...settings, ...game.readSettings(args) } });
const { port } = await startGameServer().catch((error) => {
  if (![game.UnusableSetting, game.UnusableFile].some((kind) => error instanceof kind)) throw error;
  console.error(`\n  ${error.message}\n`);
  process.exit(1);
});
const server = await createServer({
  define: { 'import.meta.env.VITE_SERVER_PORT': JSON.stringify(port) },
});
await server.listen();
console.log(`\n  The game is ready: ${server.resolvedUrls.local[0]}\n`);
