import { resolve } from 'node:path';
import { createServer as createVite } from 'vite';
import { Server } from './Server.ts';
import { World } from './game/World.ts';

/** `npm start`: the stand-in servers and the client on one port, until Ctrl-C. */
const port = Number(process.env.PORT ?? 8080);
const world = new World({ file: resolve('.data/world.json') });
const vite = await createVite({ server: { middlewareMode: true, hmr: false }, appType: 'mpa', logLevel: 'warn' });
const server = new Server({ world, port, folders: [resolve('.cache/pack')], rest: vite.middlewares });

try {
  const taken = await server.listen();
  console.log(`The game is at http://localhost:${taken}/ (Ctrl-C ends it)`);
} catch (error) {
  const inUse = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(inUse ? `Port ${port} is in use. PORT=8081 npm start takes another.` : String(error));
  process.exit(1);
}

async function stop() {
  server.close();
  await vite.close();
  process.exit(0);
}
process.once('SIGINT', stop);
process.once('SIGTERM', stop);
