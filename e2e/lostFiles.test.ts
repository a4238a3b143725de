/*
 * Brings a returning player into the shop while files on their way to the browser are cut,
 * refused, replaced or delayed. Each case has a file server of its own, which spoils each named
 * file at its first request and serves it whole from then on. `comeIn` taps on until the shop is
 * open and gathers the messages that had to be tapped away. The cases run side by side against one
 * game world and one browser, so each has its own player and page.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { furnish } from '../standin/game/game.ts';
import { seasonedWith } from '../standin/game/guide/guide.ts';
import { CLIENT } from './client.ts';
import { builtFile, serveFiles } from './fileServer.ts';
import { inGame, journey } from './journey.ts';

/** Where the player's role is. */
const SERVER = 16;
const NOTICE_CLOSE = [630, 297] as const;
const ENTER = [360, 1035] as const;
const SHOP = [50, 1200] as const;
const LATE_MS = 20_000;
const LOOKS_MS = 1500;
const LONGEST_LOOK_MS = 15_000;
const LONGEST_MS = 120_000;

/** Those that the page has to start anew for, and those that the game asks for again by itself. */
const SCRIPTS = {
  'config.js': /config\.js/,
  'the first script': /login-\S+\.js/,
  "the game's script": /game-\S+\.js/,
  'the script of later features': /features-\S+\.js/,
};
const DATA = {
  'the list of versions': /version\.json/,
  'the list of the first files': /start\.res\.json/,
  'the pictures of the login screen': /start\/parts\.webp/,
  'the list of all files': /default\.res\.json/,
  'the skins': /default\.thm\.json/,
  'the first tables': /config\.bz/,
  'the other skins': /others\.thm\.json/,
  'the other tables': /others\.bz/,
};
const FILES = { ...SCRIPTS, ...DATA };
type File = keyof typeof FILES;

const FAULTS = ['cut off', '404', '500', 'half of it, kept for a year', 'a page in its place', 'late'] as const;
/** By the browser, for a year. */
const KEPT: unknown[] = ['half of it, kept for a year', 'a page in its place'];
/** What happens to files on their way, once to each. */
type Faults = Partial<Record<File, (typeof FAULTS)[number]>>;

/** `npm test` plays a few at once; `npm run lost` all of them. */
const FEW: Faults[] = [
  { 'the first script': 'half of it, kept for a year' },
  {
    'the list of the first files': 'cut off', 'the pictures of the login screen': '404', 'the list of all files': '500',
    'the first tables': 'half of it, kept for a year', 'the other tables': 'a page in its place',
    'the script of later features': 'half of it, kept for a year',
  },
];
/**
 * A script is spoiled alone, while the data files are spoiled all together. For each of the six
 * faults that makes four cases with one script and one with all eight data files, 30 in all.
 */
const ALL = FAULTS.flatMap((fault): Faults[] => [
  ...Object.keys(SCRIPTS).map((file) => ({ [file]: fault })),
  Object.fromEntries(Object.keys(DATA).map((file) => [file, fault])),
]);
const CASES = (process.env.LOST ? ALL : FEW).map((faults, index) => ({
  index, faults, told: Object.entries(faults).map((both) => both.join(': ')).join('; '),
}));

const started = journey({ built: CLIENT });
const wait = (ms: number) => new Promise<void>((done) => { setTimeout(done, ms); });

/** Taps what a returning player taps on their way into the shop. Answers what they had to read. */
async function comeIn(page: Page): Promise<string[]> {
  const told: string[] = [];
  const has = (mark: string) => page.evaluate(`performance.getEntriesByName('${mark}').length > 0`);
  const tap = ([x, y]: readonly [number, number]) => page.touchscreen.tap(x, y);
  // One look at the page and at most one step further. The marks stay once they are set, so the
  // later one, `first scene`, has to be asked for before `login ready`; otherwise the taps would
  // stay those of the login screen.
  const next = async () => {
    const message = await page.evaluate<string>("document.querySelector('#restart:not([hidden])')?.textContent ?? ''");
    // A message that begins with 正在 tells of something still going on, so it is neither noted nor
    // tapped.
    if (message && !message.startsWith('正在')) {
      told.push(message);
      await page.tap('#restart');
    } else if (await has('first scene')) {
      if (await inGame(page, "viewOf('ShopMainView') !== undefined")) return true;
      await tap(SHOP);
    } else if (await has('login ready')) {
      await tap(NOTICE_CLOSE);
      await tap(ENTER);
    }
    return false;
  };
  // A look that fails or takes longer than 15 seconds counts as not there yet, and the next one
  // follows after a pause.
  for (const end = Date.now() + LONGEST_MS; Date.now() < end;) {
    // a page that starts anew answers nothing, and a tap in that moment is never done
    if (await Promise.race([next().catch(() => false), wait(LONGEST_LOOK_MS)])) return told;
    await wait(LOOKS_MS);
  }
  throw new Error(`They never came in, but read: ${told.join()}`);
}

// Time for two visits of up to `LONGEST_MS` each and 20 seconds for the rest, 260 seconds in all.
test.concurrent.for(CASES)('whoever comes back gets into the shop. $told', { timeout: 2 * LONGEST_MS + 20_000 }, async ({ index, faults }, { onTestFinished }) => {
  const { world, url } = started.served;
  const player = `p${index}`;
  Object.assign(world.account(`qv_${player}`), { roles: [{ sid: SERVER, name: player, expand: '{lv:9,st:57}' }], preSid: SERVER });
  furnish(world.role(`qv_${player}`, SERVER), seasonedWith({ levels: { passed: 100 } }));
  // Taken from the journey's own server, so that the page gets that server's settings although it
  // comes from another address.
  const config = await (await fetch(`${url}/config.js`)).text();
  // The files still to be spoiled. A name leaves at its first request, so whatever is left at the
  // end was never asked for and its fault never happened.
  const waiting = new Set(Object.keys(faults) as File[]);
  const address = await serveFiles((path) => (path === '/config.js' ? config : builtFile(path)), {}, ({ path, content, headers, response }) => {
    const file = [...waiting].find((name) => FILES[name].test(path));
    if (!file) return false;
    waiting.delete(file);
    const fault = faults[file];
    // The half is sent in two ways. When cut off, the full length is announced and the connection
    // dropped, so the browser can tell that something is lacking. When kept for a year, nothing
    // tells of the full length, and the half passes for the whole file.
    const half = content.slice(0, content.length / 2);
    // Also overrides the `no-cache` that `config.js` and `version.json` otherwise get, so that the
    // browser may keep even their spoiled answers.
    const kept = { ...headers, 'Cache-Control': 'max-age=31536000, immutable' };
    if (fault === '404' || fault === '500') response.writeHead(Number(fault)).end();
    else if (fault === 'late') setTimeout(() => response.writeHead(200, headers).end(content), LATE_MS);
    else if (fault === 'cut off') response.writeHead(200, { ...headers, 'Content-Length': content.length }).write(half, () => response.destroy());
    else if (fault === 'a page in its place') response.writeHead(200, { ...kept, 'Content-Type': 'text/html' }).end('<!doctype html><p>busy');
    else response.writeHead(200, kept).end(half);
    return true;
  });

  const { page } = await started.browser.open('about:blank');
  onTestFinished(() => page.context().close());
  await page.addInitScript(() => localStorage.setItem('checkBool', 'true'));
  // Goes on as soon as the page begins to arrive: a late file could hold up its load event for 20
  // seconds.
  const open = () => page.goto(`${address}/?player=${player}`, { waitUntil: 'commit' });
  await open();
  const told = await comeIn(page);
  expect([...waiting], 'never asked for').toEqual([]);
  expect(told.length, told.join()).toBeLessThan(2);
  // Players may read only Chinese characters and the Chinese comma, so no file name, number or
  // Latin letter. No message at all passes too.
  expect(told.join()).toMatch(/^(\p{Script=Han}|，)*$/u);
  // the tap has opened the page anew
  if (told.length || !Object.values(faults).some((fault) => KEPT.includes(fault))) return;
  // This visit finds in the browser what the first one left there, and must come in with nothing
  // to read.
  await open();
  expect(await comeIn(page), 'once more').toEqual([]);
});
