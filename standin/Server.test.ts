/*
 * Starts a real server on a free port for each test and speaks to it over HTTP and WebSocket. Two
 * tests do without it: one calls the account server's function directly, the other bundles the
 * server's code to look at its imports.
 */
import { resolve } from 'node:path';
import { build } from 'esbuild';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { XxteaUtils } from '../src/boot/XxteaUtils.ts';
import { answerAccount } from './account/account.ts';
import { LOGIN } from './account/settings.ts';
import { World } from './game/World.ts';
import { Server } from './Server.ts';

let server: Server;
let port: number;
beforeEach(async () => {
  // The server logs each request it refuses, which would fill the test's output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  server = new Server({ world: new World(), port: 0, folders: [import.meta.dirname, resolve('.cache/pack')] });
  port = await server.listen();
});
afterEach(() => server.close());

const ask = async (path: string, body?: string) =>
  (await fetch(`http://127.0.0.1:${port}${path}`, body === undefined ? {} : { method: 'POST', body })).status;

test('what makes no sense is refused, and the server goes on', async () => {
  // The percent sequence is cut short, so decoding the path throws.
  expect(await ask('/%E0%A4%A')).toBe(400);
  expect(await ask('/faults', '{')).toBe(400);
  const line = new WebSocket(`ws://127.0.0.1:${port}/game`);
  const closed = new Promise((done) => { line.onclose = done; });
  line.onopen = () => line.send(new Uint8Array(30).fill(0x7b));
  await closed;
  // Served from the first folder, which shows that the server outlived the broken requests and the
  // broken frame.
  expect(await ask('/README.md')).toBe(200);
  expect(await ask('/%2e%2e/package.json')).toBe(404);
});

test('browsers keep what has a hash in its address, and ask anew for the table of these hashes', async () => {
  const kept = async (file: string) =>
    (await fetch(`http://127.0.0.1:${port}/resource/${file}`)).headers.get('Cache-Control') !== 'no-cache';
  expect(await kept('start/login.json?t=d19985')).toBe(true);
  expect(await kept('start/login.json')).toBe(false);
  // The table is asked for anew even with a `t` in its address.
  expect(await kept('version.json?t=101')).toBe(false);
});

test('a page that is older than the account server is told to load again', () => {
  // A wrong key may make deciphering fail or yield text without `ts`. Several keys are tried,
  // since each of these must end in the same answer.
  for (let i = 0; i < 20; i++) {
    const bytes = new XxteaUtils().encryptStrToByte('uid=qv_anna&tokenid=1&ts=1', `an earlier key ${i}`)!;
    // Base64 can contain "+", which a form would read as a space.
    const body = `p=${encodeURIComponent(Buffer.from(bytes).toString('base64'))}`;
    expect(JSON.parse(answerAccount(new World(), LOGIN, body)!).r).toMatch('请刷新');
  }
});

test('the servers import nothing of the display, which a bare Node can not load', async () => {
  // Nothing is written: only the graph of imports is wanted. Packages stay external, so `pixi.js`
  // would show up as a plain import path.
  const { metafile: { inputs } } = await build({
    entryPoints: ['standin/serve.ts'], bundle: true, packages: 'external', platform: 'node', format: 'esm', write: false, metafile: true,
  });
  const importerOf = (path: string) => Object.keys(inputs).find((file) => inputs[file].imports.some((one) => one.path === path));
  // who imports it, from file to file: a constant in a file of its own keeps the rest out
  const way = ['pixi.js'];
  // Climbs from importer to importer and stops at a file that nobody imports or that is in the
  // chain already. On failure the chain shows which import to cut; if nobody imports `pixi.js`, it
  // keeps its single entry.
  for (let file = importerOf(way[0]); file && !way.includes(file); file = importerOf(file)) way.unshift(file);
  expect(way).toEqual(['pixi.js']);
});
