/*
 * Watches the project's files through Vite, packs again after a change and then tells the open
 * pages, over a stream of server-sent events, to load themselves anew. A script put into the pages
 * listens on that stream.
 */
import type { ServerResponse } from 'node:http';
import { relative } from 'node:path';
import type { Plugin } from 'vite';
import { packIfStale } from '../tools/pack/build.ts';

const ADDRESS = '/changes';
/** An editor writes several files at once. */
const SETTLES_MS = 30;

/** Packs what changes and opens all pages anew. */
export function reloadOnChange(): Plugin {
  const pages = new Set<ServerResponse>();
  let timer: NodeJS.Timeout | undefined;
  const renew = async () => {
    const start = performance.now();
    for (const fault of await packIfStale()) console.error(fault);
    console.log(`Changed: ready after ${Math.round(performance.now() - start)} ms`);
    // Sent after packing, so that pages don't load the old pack; the blank line ends the event.
    for (const page of pages) page.write('data: changed\n\n');
  };
  return {
    name: 'reload-on-change',
    configureServer({ config, middlewares, watcher }) {
      middlewares.use(ADDRESS, (request, response) => {
        response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
        // Sends the headers right away, as Node holds them until the first write.
        response.write('\n');
        pages.add(response);
        request.on('close', () => pages.delete(response));
      });
      watcher.on('all', (_event, file) => {
        const name = relative(config.root, file);
        if (name.startsWith('tools/pack/')) console.log('The pack itself has changed: start again.');
        // `src/boot/Main.ts` and `index.html` pass, `standin/serve.ts` doesn't.
        if (!/^(src|resource|standin\/hosts)\/|^\w+\.html$/.test(name)) return;
        clearTimeout(timer);
        timer = setTimeout(() => void renew().catch(console.error), SETTLES_MS);
      });
    },
    transformIndexHtml: () => [
      { tag: 'script', children: `new EventSource('${ADDRESS}').onmessage = () => location.reload()`, injectTo: 'body' },
    ],
  };
}
