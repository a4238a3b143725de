import { existsSync, readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, test } from 'vitest';
import { furnish } from '../standin/game/game.ts';
import { seasonedWith } from '../standin/game/guide/guide.ts';
import { enterGame } from '../tools/enterGame.ts';
import { CLIENT } from './client.ts';
import { inGame, journey } from './journey.ts';

/** Where a new player's role is. */
const SERVER = 16;
const [SHOP, BAG] = [[50, 1200], [150, 1200]] as const;

const started = journey({ built: CLIENT });
const fileServers: Server[] = [];
afterAll(() => {
  for (const server of fileServers) server.closeAllConnections();
  for (const server of fileServers) server.close();
});

/** A server that knows nothing but files. */
async function serveFiles(read: (path: string) => Buffer | string | undefined, headers = {}) {
  const server = createServer(({ url = '' }, response) => {
    const path = url.split('?', 1)[0];
    const content = read(path === '/' ? '/index.html' : path);
    const type = path === '/' ? 'text/html' : path.endsWith('.js') ? 'text/javascript' : 'application/octet-stream';
    response.writeHead(content === undefined ? 404 : 200, { 'Content-Type': type, ...headers });
    response.end(content);
  });
  fileServers.push(server);
  await new Promise<void>((done) => { server.listen(0, '127.0.0.1', done); });
  return `http://localhost:${(server.address() as AddressInfo).port}`;
}

const fileOf = (path: string) => (existsSync(CLIENT + path) ? readFileSync(CLIENT + path) : undefined);

test('the build plays from plain file servers, and who has it open is told when another one takes its place', async () => {
  const { served, browser } = started;
  const resources = await serveFiles((path) => (path.startsWith('/resource/') ? fileOf(path) : undefined), { 'Access-Control-Allow-Origin': '*' });
  const settings = await (await fetch(`${served.url}/config.js`)).text();
  let folder = 'assets/';
  const page = await serveFiles((path) => {
    if (path === '/config.js') return `${settings}\n_gameCfg_.resURL = '${resources}/';`;
    if (path.startsWith(`/${folder}`)) return fileOf(path.replace(folder, 'assets/'));
    return /^\/(index\.html|door\.js)$/.test(path) ? fileOf(path)!.toString().replaceAll('assets/', folder) : undefined;
  });

  furnish(served.world.role('qv_guest', SERVER), seasonedWith({ levels: { passed: 100 } }));
  const { page: client, errors } = await browser.open('about:blank');
  await enterGame(client, page, 'guest');
  await expect.poll(async () => {
    const isOpen = await inGame<boolean>(client, "viewOf('BagView') !== undefined");
    // a second tap would close it, also while it is on its way
    if (!isOpen) await client.touchscreen.tap(...BAG);
    return isOpen;
  }, { interval: 2000 }).toBe(true);
  expect(errors).toEqual([]);
  // the licences of what the scripts contain
  expect(fileOf('/NOTICE.txt')!.toString()).toMatch(/^eventemitter3 [\d.]+\n[^]+Permission is hereby granted[^]+^pixi\.js [\d.]+\n/m);
  await inGame(client, "App.ViewMgr.closeView(viewOf('BagView'))");

  folder = 'later/';
  await client.touchscreen.tap(...SHOP);
  await client.tap('#reload');
  await client.waitForFunction(() => [...document.scripts].some(({ src }) => src.includes('/later/')) && performance.getEntriesByName('first screen').length > 0);
});
