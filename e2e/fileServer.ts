import { existsSync, readFileSync } from 'node:fs';
import { createServer, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname } from 'node:path';
import { afterAll } from 'vitest';
import { CLIENT } from './client.ts';

const TYPES: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript' };
/** What may change without another address. */
const CHANGES = /\/(index\.html|config\.js|version\.json)$/;

interface Sent { path: string; content: Buffer | string; headers: Record<string, string>; response: ServerResponse }

export const builtFile = (path: string) => (existsSync(CLIENT + path) ? readFileSync(CLIENT + path) : undefined);

const servers: Server[] = [];
afterAll(() => {
  for (const server of servers) {
    server.closeAllConnections();
    server.close();
  }
});

/**
 * Until the tests of the file end, a server that knows nothing but files, with the headers that `PUBLISHING.md` asks for. `spoil`
 * answers whether it has answered in its own way.
 */
export async function serveFiles(read: (path: string) => Buffer | string | undefined, more = {}, spoil = (_sent: Sent) => false) {
  const server = createServer(({ url = '' }, response) => {
    const path = url.split('?', 1)[0].replace(/\/$/, '/index.html');
    const content = read(path);
    const headers = {
      'Content-Type': TYPES[extname(path)] ?? 'application/octet-stream',
      'Cache-Control': CHANGES.test(path) ? 'no-cache' : 'max-age=31536000, immutable', ...more,
    };
    if (content !== undefined && spoil({ path, content, headers, response })) return;
    response.writeHead(content === undefined ? 404 : 200, headers);
    response.end(content);
  });
  await new Promise<void>((done) => { server.listen(0, '127.0.0.1', done); });
  servers.push(server);
  return `http://localhost:${(server.address() as AddressInfo).port}`;
}
