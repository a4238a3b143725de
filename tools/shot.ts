import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import type { Page } from 'playwright-core';
import { runCommand } from '../standin/game/commands.ts';
import { furnish } from '../standin/game/game.ts';
import { seasonedWith } from '../standin/game/guide/guide.ts';
import { isVeteran, makeVeteran } from '../standin/game/veteran.ts';
import { serve } from '../standin/serve.ts';
import { Browser, CALM, PHONE } from './Browser.ts';
import { enterGame } from './enterGame.ts';
import { film, sideBySide } from './film.ts';
import { middleOf } from './middleOf.ts';
import { untilQuiet } from './untilQuiet.ts';

const HELP = `npm run shot -- <what>... [options]   writes shots/<what>.png

what              a page of the gallery, \`game\` (the first scene), the number of a route, or the name of a view;
                  several views and routes are opened one after another, which is much quicker
--size 720x1560   the phone
--player veteran  one who has everything; without it, a new player
--past '{"player":{"level":20},"bag":{"2":"500"}}'   what parts of the role hold before the login
--command 'activity {"id":10021,"state":"open"}'   told to the stand-in server before the login; can be given again
--argument '{"pageId":2}'   what the view or route is opened with: \`20018 --argument 10021\` opens an activity
--tap btnUse      taps a part of the view, each in its turn: \`grpList.0.btnGo\` (row 0 of a list), \`BagView.btnClose\`, \`360,900\`
--steps           writes a picture after each tap too
--run 'user.bag.loadData()'   code in the page, in its turn among the taps; knows user, services, views
--film 17,67,200  what the last --tap or --run sets off, as a film strip: pictures after so many milliseconds
--crop 0,80,720,600   only this part of the screen: x, y, width, height
--beside a.webp   all pictures side by side in this file
--query a=1       for a page of the gallery
--out name        another name for the picture, or a path; of several ones, what their names begin with`;

/** The tutorial's finger and airdrops: that they opened doesn't mean that the place did. */
const BY_THEMSELVES: readonly unknown[] = ['GuideView', 'AirdropView'];
/** Where a new player's role is. */
const SERVER = 16;
const { values: wish, positionals: names, tokens } = parseArgs({
  allowPositionals: true, tokens: true,
  options: {
    size: { type: 'string' }, player: { type: 'string' }, past: { type: 'string' }, argument: { type: 'string' },
    command: { type: 'string', multiple: true, default: [] },
    tap: { type: 'string', multiple: true }, steps: { type: 'boolean' }, run: { type: 'string', multiple: true },
    query: { type: 'string', default: '' }, out: { type: 'string' }, film: { type: 'string' }, crop: { type: 'string' },
    beside: { type: 'string' },
  },
});
const name = names.at(-1)!;
/** A path of its own leads out of `shots`. */
const out = /[\\/]/.test(wish.out ?? '') ? relative('shots', resolve(wish.out!.replace(/\.png$/, ''))) : wish.out?.replace(/\.png$/, '') ?? '';
if (!name) {
  console.error(HELP);
  process.exit(1);
}
const [width = PHONE.width, height = PHONE.height] = wish.size?.split('x').map(Number) ?? [];
const clip = clipOf(wish.crop?.split(',').map(Number));
const served = await serve();
const browser = await Browser.start(CALM);
try {
  const isGallery = existsSync(`src/gallery/pages/${name}.ts`);
  const address = isGallery ? `${served.url}/gallery.html?page=${name}&${wish.query}` : 'about:blank';
  const { page, errors } = await browser.open(address, { width, height });
  let shots = 0;
  const pictures: Buffer[] = [];
  const shoot = async (what = `${name}-${++shots}`, taken?: Buffer) => {
    if (wish.beside) {
      pictures.push(await page.screenshot({ clip }));
      return;
    }
    const file = `${join('shots', !wish.out ? what : names.length > 1 ? out + what : what.replace(name, out))}.png`;
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, taken ?? await page.screenshot({ clip }));
    console.log(file);
  };
  if (isGallery) {
    await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60_000 }).catch(() => {
      console.error('The page never said that it is ready.');
    });
  } else {
    const player = roleWithPast();
    for (const command of wish.command) {
      const [, path, body] = /^(\S+)\s*(.*)$/s.exec(command)!;
      console.log(path, runCommand(served.world, `/${path}`, body) ?? 'is no command');
    }
    await enterGame(page, served.url, player);
    await untilQuiet(page);
    for (const place of names) {
      const home = await inGame<number[]>(page, '[...App.ViewMgr._opens.keys()]');
      await open(page, place, JSON.parse(wish.argument ?? 'null') ?? undefined);
      if (place === name) break;
      await shoot(place);
      await inGame(page, `[...App.ViewMgr._opens].reverse().forEach(([key, view]) => ${JSON.stringify(home)}.includes(key) || App.ViewMgr.closeView(view))`);
    }
  }
  const acts: Record<string, (given: string) => Promise<unknown>> = {
    tap: async (place) => page.touchscreen.tap(...await placeOf(page, place)), run: (code) => inGame(page, code),
  };
  const steps = tokens.flatMap((token) => (token.kind === 'option' && acts[token.name] ? [() => acts[token.name](token.value!)] : []));
  const filmed = wish.film ? steps.pop() : undefined;
  for (const step of steps) {
    if (wish.steps) await shoot();
    await step();
    await untilQuiet(page);
  }
  await shoot(name, wish.film ? await film(page, wish.film.split(',').map(Number), clip, filmed) : undefined);
  if (wish.beside) await sideBySide(pictures, wish.beside);
  for (const error of errors) console.error(error);
} finally {
  await browser.close();
  await served.close();
}

function clipOf([x = 0, y = 0, wide = width, high = height]: number[] = []) {
  return { x, y, width: wide, height: high };
}

/** Makes the role that is going to log in, and answers its player. */
function roleWithPast() {
  const player = wish.player ?? `p${Date.now().toString(36)}`;
  const role = served.world.role(`qv_${player}`, SERVER);
  // a new player is led only where the game itself is looked at
  const wished = JSON.parse(wish.past ?? '{}');
  const past = name === 'game' ? wished : seasonedWith(wished);
  if (isVeteran(role)) makeVeteran(role);
  furnish(role, { ...past, player: { ...role.parts.player, ...past.player } });
  return player;
}

/** Runs code in the running game, which knows the player's data, the features' services and the views. */
function inGame<T>(page: Page, code: string): Promise<T> {
  // as text: the bundler would rewrite the imports
  return page.evaluate(`Promise.all(['core/user', 'core/services', 'core/views', 'core/route', 'framework/App'].map((file) => import('/src/' + file + '.ts')))
    .then(async ([{ user }, { services }, views, { route }, { App }]) => (${code}))`) as Promise<T>;
}

/** Opens a place or a view in the running game, and lets it settle. A picture of what lay behind is no picture of it. */
async function open(page: Page, place: string, argument: unknown) {
  if (place === 'game') return;
  // on a busy machine the other features may still be on their way
  await inGame(page, "import('/src/core/arrival.ts').then(({ allHere }) => allHere())");
  const given = JSON.stringify(argument);
  // it may be open already, by itself: what counts is that it is asked for
  const before = await inGame(page, `(() => {
    const { ViewMgr, SceneMgr } = App;
    const asked = globalThis.askedViews = new Set();
    ViewMgr.open = (type, argument) => {
      asked.add(type);
      return Object.getPrototypeOf(ViewMgr).open.call(ViewMgr, type, argument);
    };
    return SceneMgr.getCurrScene();
  })()`);
  await inGame(page, Number(place) ? `void route(${place}, ${given})` : `views.openView('${place}', ${given}).then(() => 0)`);
  // what a route opens may still wait for its code
  await inGame(page, `import('/src/framework/views/wishes.ts').then(async ({ wishes }) => {
    for (let waits = 0; wishes.size && waits < 300; waits++) await new Promise((done) => setTimeout(done, 50));
  })`);
  await untilQuiet(page);
  const [scene, ...views] = await inGame<unknown[]>(page, `[App.SceneMgr.getCurrScene(),
    ...[...App.ViewMgr._opens.values()].map((view) => view.constructor).filter((type) => askedViews.has(type)).map(({ name }) => name)]`);
  if (scene !== before || views.some((view) => !BY_THEMSELVES.includes(view))) return;
  console.error(Number(place)
    ? `Route ${place} opened nothing: is its system open for this player, and its activity running (--command)?`
    : `There is no page "${place}" in the gallery, and no such view in the game.`);
  process.exitCode = 1;
}

/** Where a part or a point is on the screen. */
async function placeOf(page: Page, place: string): Promise<[x: number, y: number]> {
  if (/^\d+,\d+$/.test(place)) return place.split(',').map(Number) as [number, number];
  return middleOf(/^[A-Z]/.test(place) ? place : `${name}.${place}`, (code) => inGame(page, `(({ viewOf }) => ${code})(views)`));
}
