import { resolve } from 'node:path';
import { serve } from './serve.ts';

/** `npm start`: plays the client against the stand-in servers until Ctrl-C. */
const port = Number(process.env.PORT ?? 8080);
try {
  const served = await serve({ port, file: resolve('.data/world.json') });
  console.log(`The game is at ${served.url}/ (Ctrl-C ends it)`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void served.close().then(() => process.exit(0)));
} catch (error) {
  const inUse = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(inUse ? `Port ${port} is in use. PORT=${port + 1} npm start takes another.` : String(error));
  process.exit(1);
}
