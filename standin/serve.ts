import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { createServer as createVite, type InlineConfig, type Plugin } from 'vite';
import { Server } from './Server.ts';
import { World, type WorldOptions } from './game/World.ts';

export interface ServeOptions extends WorldOptions {
  port?: number;
  /** For a developer: pages follow what is written. */
  plugins?: Plugin[];
  /** The folder of a production build, which is served instead of the sources. */
  built?: string;
}

const SOURCES: InlineConfig = {
  server: { middlewareMode: true, hmr: false, ws: false },
  appType: 'mpa',
  logLevel: 'warn',
  plugins: [{
    name: 'no-reload-client',
    // pages would look for a line that sends them changes, and complain that there is none
    transformIndexHtml: { order: 'post', handler: (html) => html.replace(/<script[^>]*@vite\/client[^>]*><\/script>/, '') },
  }, {
    name: 'names-for-the-console',
    transformIndexHtml: () => [{ tag: 'script', attrs: { type: 'module', src: '/src/gallery/globals.ts' }, injectTo: 'body' }],
  }],
};

const TURN = 5;

/** Starts the stand-in servers and the client on one port, a free one unless told. */
export async function serve({ port = 0, built, plugins = [], ...options }: ServeOptions = {}) {
  const world = new World({ turn: TURN, ...options });
  const folders = [resolve('.cache/pack')];
  if (built) {
    folders.unshift(resolve(built));
    if (!existsSync(folders[0])) throw new Error('There is no build yet: npm run build');
  }
  const vite = built ? undefined : await createVite({ ...SOURCES, plugins: [...SOURCES.plugins!, ...plugins] });
  const server = new Server({ world, port, folders, rest: vite?.middlewares });
  const taken = await server.listen();
  return {
    world,
    url: `http://localhost:${taken}`,
    async close() {
      server.close();
      await vite?.close();
    },
  };
}
