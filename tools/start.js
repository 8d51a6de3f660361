import { install } from './install.js';

install();
const { createServer } = await import('vite');
const server = await createServer();
await server.listen();
console.log(`\n  The game is ready: ${server.resolvedUrls.local[0]}\n`);
