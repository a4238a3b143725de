import { createHash } from 'node:crypto';
import { mkdirSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { buildClient, CLIENT } from '../e2e/client.ts';
import { runCommand } from '../standin/game/commands.ts';
import { furnish } from '../standin/game/game.ts';
import { seasonedWith } from '../standin/game/guide/guide.ts';
import { occasions, openingOf } from '../standin/monkey/occasions.ts';
import { serve } from '../standin/serve.ts';
import { Browser } from './Browser.ts';
import { enterGame } from './enterGame.ts';
import { inRows } from './film.ts';
import { holdGame } from './heldGame.ts';

// Photographs every activity and every place that a route leads to, with its tabs, for a last look at all of them.
//
//   npm run album -- 720x1560 --player new --part 1/3 --only ev-10001,p-101
//
// Several at once each want a client that is already built: --built .cache/journeys/client
//
// The pictures lie in shots/album/<player>-<size>, ten by ten on sheets; told.txt is what the console said. A picture
// that shows only what was there before is left out: nothing opened, or it needs another day.

const { values: { player = 'veteran', part = '1/1', only, out = 'shots/album', built }, positionals: [size = '720x1280'] } = parseArgs({
  allowPositionals: true,
  options: { player: { type: 'string' }, part: { type: 'string' }, only: { type: 'string' }, out: { type: 'string' }, built: { type: 'string' } },
});
const [width, height] = size.split('x').map(Number);
const [own, parts] = part.split('/').map(Number);
const dir = `${out}/${player}-${size}`;
/** How far someone is who isn't the veteran: what opens late is open, and nothing else is there. */
const PASSED = 100;
/** Seconds: some days and hours, as events mostly have. */
const LEFT = 400_000;
const OPENS_MS = 2500;
const TURNS_MS = 1500;
const BARS = 2;
const TABS = 7;
const SHEET = { width: 2020, columns: 5, pictures: 10 };
/** Rows of tabs in what opened just now: they are parts, and have no name that all skins share. */
const TAB_BARS = `(() => {
  const within = function* (part) {
    if (!part.visible) return;
    yield part;
    for (const child of part.children ?? []) yield* within(child);
  };
  return [...App.ViewMgr._opens.values()].filter((view) => !before.has(view)).flatMap((view) => [...within(view)])
    .filter((part) => 'onButtonClick' in part && part.dataList?.length > 1);
})()`;

mkdirSync(dir, { recursive: true });
if (!built) await buildClient();
const served = await serve({ built: built ?? CLIENT });
const browser = await Browser.start({ pixelRatio: 1, restMs: 100 });
// nobody looks at how it loads, and large pictures take long to draw
const { page } = await browser.open('about:blank', { width: width >> 2, height: height >> 2 });
const told: string[] = [];
let at = 'login';
page.on('pageerror', (error) => told.push(`${at}: exception: ${error.stack ?? error}`));
page.on('console', (line) => line.type() === 'error' && told.push(`${at}: error: ${line.text()}`));
const account = player === 'veteran' ? player : `${player}${Date.now().toString(36)}`;
if (player !== 'veteran') furnish(served.world.role(`qv_${account}`, 16), seasonedWith({ levels: { passed: PASSED } }));
await enterGame(page, served.url, `${account}&host=h5`);
await page.setViewportSize({ width, height });
const held = await holdGame(page, served.world);
await pass(3000);

const due = occasions(await inGame<string[]>('Object.keys(brought.activities)'));
const places = await inGame<number[]>('[...commands.keys()].filter((place) => place < ROUTE_CUSTOM)');
const all = [
  ...due.filter(({ argument }) => argument),
  ...places.map((place) => due.find((one) => one.place === place) ?? { place, argument: undefined, orders: [] }),
].map((one) => ({ ...one, name: one.argument ? `ev-${one.argument}` : `p-${one.place}` }))
  .filter(({ name }, i) => (only ? only.split(',').includes(name) : i % parts === own - 1));
const seen = new Set<string>();
const album: { name: string; picture: Buffer }[] = [];
for (const occasion of all) {
  const { name, place, argument } = occasion;
  at = name;
  try {
    const [command, body] = openingOf(occasion)?.split(' ') ?? [];
    // events tell how much time is left
    if (command) runCommand(served.world, command, JSON.stringify({ ...JSON.parse(body), ...(argument && { seconds: LEFT }) }));
    await inGame('void (App.ViewMgr.closeAll(), App.SceneMgr.runScene(3))');
    await pass(600);
    await inGame('void (globalThis.before = new Set(App.ViewMgr._opens.values()))');
    await inGame(`void route(${place}, ${argument})`);
    await pass(OPENS_MS);
    // some events have no screen of their own: they change prices and prizes elsewhere
    if (argument && !await inGame<boolean>('[...App.ViewMgr._opens.values()].some((view) => !before.has(view))')) continue;
    await keep(name);
    const bars = await inGame<number[]>(`${TAB_BARS}.map((bar) => bar.dataList.length)`);
    for (const [bar, tabs] of bars.slice(0, BARS).entries()) {
      for (let tab = 1; tab < Math.min(tabs, TABS); tab++) {
        await inGame(`void ${TAB_BARS}[${bar}]?.onButtonClick(${tab})`);
        await pass(TURNS_MS);
        await keep(`${name}-${bar ? `${bar}.` : ''}${tab}`);
      }
    }
  } catch (error) {
    told.push(`${name}: ${error}`);
  }
}
for (let i = 0; i < album.length; i += SHEET.pictures) {
  const number = String(i / SHEET.pictures + 1).padStart(2, '0');
  const sheet = await inRows(album.slice(i, i + SHEET.pictures), SHEET);
  await sheet.jpeg({ quality: 80 }).toFile(`${dir}/sheet-${own}-${number}.jpg`);
}
writeFileSync(`${dir}/told-${own}.txt`, told.join('\n'));
console.log(`${album.length} pictures in ${dir}`);
await browser.close();
await served.close();
process.exit(0);

async function pass(ms: number) {
  for (let left = ms; left > 0; left -= 100) {
    await held.pass(100);
    // on a busy machine, what the game asks for is seen only after a moment
    await page.waitForTimeout(20);
  }
}

function inGame<T>(code: string): Promise<T> {
  return page.evaluate(`inside().then(({ App, brought, commands, route, ROUTE_CUSTOM }) => (${code}))`) as Promise<T>;
}

async function keep(name: string) {
  const picture = await held.look();
  // the part below the running bars tells whether anything is new
  const key = createHash('md5').update(await sharp(picture).extract({ left: 0, top: height >> 2, width, height: height >> 1 }).raw().toBuffer()).digest('hex');
  if (seen.has(key)) return;
  seen.add(key);
  album.push({ name, picture });
  await sharp(picture).jpeg({ quality: 80 }).toFile(`${dir}/${name}.jpg`);
}
