/*
 * Plays the build from two plain file servers, one for `/resource/` and one for the page and its
 * scripts, and then swaps the build while the game is open. The other build is the same files
 * under another name for `assets/`, which `folder` holds and the page's server reads at each
 * request. A tap on the shop must then bring up the restart button, and a tap on that must load
 * the scripts of the new folder.
 */
import { expect, test } from 'vitest';
import { furnish } from '../standin/game/game.ts';
import { seasonedWith } from '../standin/game/guide/guide.ts';
import { enterGame } from '../tools/enterGame.ts';
import { CLIENT } from './client.ts';
import { builtFile, serveFiles } from './fileServer.ts';
import { inGame, journey } from './journey.ts';

/** Where a new player's role is. */
const SERVER = 16;
const [SHOP, BAG] = [[50, 1200], [150, 1200]] as const;

const started = journey({ built: CLIENT });

test('the build plays from plain file servers, and who has it open is told when another one takes its place', async () => {
  const { served, browser } = started;
  // The other port makes this another origin, so the browser needs the header to let the page read
  // its files.
  const resources = await serveFiles((path) => (path.startsWith('/resource/') ? builtFile(path) : undefined), { 'Access-Control-Allow-Origin': '*' });
  const settings = await (await fetch(`${served.url}/config.js`)).text();
  let folder = 'assets/';
  const page = await serveFiles((path) => {
    // Added after the settings, so that this address is the one that counts.
    if (path === '/config.js') return `${settings}\n_gameCfg_.resURL = '${resources}/';`;
    // With `later/`, a request for `/later/a.js` reads `/assets/a.js`, while one for
    // `/assets/a.js` itself gets a 404.
    if (path.startsWith(`/${folder}`)) return builtFile(path.replace(folder, 'assets/'));
    return /^\/(index\.html|door\.js)$/.test(path) ? builtFile(path)!.toString().replaceAll('assets/', folder) : undefined;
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
  expect(builtFile('/NOTICE.txt')!.toString()).toMatch(/^eventemitter3 [\d.]+\n[^]+Permission is hereby granted[^]+^pixi\.js [\d.]+\n/m);
  await inGame(client, "App.ViewMgr.closeView(viewOf('BagView'))");

  // From here on the open page gets a 404 for any script that it hasn't loaded yet.
  folder = 'later/';
  await client.touchscreen.tap(...SHOP);
  await client.tap('#restart');
  await client.waitForFunction(() => [...document.scripts].some(({ src }) => src.includes('/later/')) && performance.getEntriesByName('first screen').length > 0);
});
