import { resolve } from 'node:path';
import { reloadOnChange } from './reload.ts';
import { serve } from './serve.ts';

/** `npm start`: plays the client against the stand-in servers until Ctrl-C. */
const port = Number(process.env.PORT || 8080);
const REASONS: Record<string, string> = {
  EADDRINUSE: `Port ${port} is in use. PORT=${port + 1} npm start takes another.`,
  ERR_SOCKET_BAD_PORT: `PORT=${process.env.PORT} is no port.`,
};
try {
  const served = await serve({ port, plugins: [reloadOnChange()], file: resolve('.data/world.json') });
  console.log(`The game is at ${served.url}/ (Ctrl-C ends it)`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void served.close().then(() => process.exit(0)));
} catch (error) {
  console.error(REASONS[(error as NodeJS.ErrnoException).code ?? ''] ?? String(error));
  process.exit(1);
}
