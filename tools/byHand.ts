import { createServer } from 'node:http';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { runCommand } from '../standin/game/commands.ts';
import { when } from '../standin/game/events.ts';
import { furnish, handlers, HOUR, Refusal, SECOND } from '../standin/game/game.ts';
import { isVeteran, makeVeteran } from '../standin/game/veteran.ts';
import { serve } from '../standin/serve.ts';
import { Browser } from './Browser.ts';
import { clientNow } from './clientNow.ts';
import { enterGame } from './enterGame.ts';
import { holdGame } from './heldGame.ts';
import { goFirst, liveGame } from './liveGame.ts';
import { middleOf } from './middleOf.ts';

// The game in a real browser, played by hand: each tap is chosen from the last picture. The game's clock only runs while
// it is told to, as on a good phone, however busy this machine is. With `--live` it runs by itself, as players have it.
//
//   npm run hand -- --port 22001 --size 720x1280 --player veteran --past '{"levels":{"passed":16}}' --host wxgame
//   npm run hand -- --from a.json      on the morning after the days that `npm run month -- 3 --to a.json` has played
//   curl -d 'tap 360 900; pass 500; look' localhost:22001
//
//   tap X Y [MS]            one tap, then so much time; X Y may also be a part, such as BagView.btnUse or TaskView.grpList.0.btnGo
//   taps X Y COUNT MS       some taps, so far apart: a double tap is `taps X Y 2 150`
//   asked                   what the server has been asked since then, what it took for it or refused
//   taplog                  each tap since then: its button, whether it counted, what it has asked and opened, in seconds
//   drag X Y X Y; type TEXT
//   pass MS                 time goes by
//   look                    a picture; film COUNT MS: some, side by side
//   late MS                 replies take so long from now on
//   offline; online         the line
//   hours HOURS [STEP]      (not live) go by in frames of so many seconds, 1 unless told; `sleep HOURS`: without a line, as when a phone lies in the pocket
//   open PLACE [JSON]       the window that a place leads to, or that has this name
//   command PATH JSON       what the stand-in servers can be told: command /clock {"days":1}
//   keep FILE               the world as it is now: `--from FILE --player NAME` goes on there
//   value CODE              what CODE is in the running game: value services.battle.isPaused
//   quit

const { values: { port, size, host, from, live, player = from ? 'anna' : `hand${Date.now().toString(36)}`, past } } = parseArgs({
  options: {
    port: { type: 'string', default: '22001' }, size: { type: 'string', default: '720x1280' },
    live: { type: 'boolean' }, player: { type: 'string' }, past: { type: 'string' }, host: { type: 'string', default: 'h5' }, from: { type: 'string' },
  },
});
const [width, height] = size.split('x').map(Number);
const DIR = `shots/hand/${port}`;
const STEP = 100;
const OPENS_MS = 1500;
mkdirSync(DIR, { recursive: true });

const client = await clientNow();
const saved = from && readFileSync(from, 'utf8');
const served = await serve({ built: client, port: Number(port) + 1, saved });
// nobody has been away since the world was kept
if (saved) served.world.ahead = JSON.parse(saved).until - Date.now();
// who has no role on their list comes in without the login screen
if (from) served.world.account(`qv_${player}`).roles = [];
const browser = await Browser.start({ pixelRatio: 1, restMs: live ? 0 : 20 });
// nobody looks at how it loads, and large pictures take long to draw
const { page } = await browser.open(`${served.url}/config.js`, { width: width >> 2, height: height >> 2 });
// the page keeps its process when the game begins in it
if (live) await goFirst(page);
const told: string[] = [];
page.on('pageerror', (error) => told.push(`exception: ${error.stack ?? error}`));
page.on('console', (line) => line.type() === 'error' && told.push(`error: ${line.text()}`));
if (past) {
  const role = served.world.role(`qv_${player}`, 16);
  if (isVeteran(role)) makeVeteran(role);
  furnish(role, JSON.parse(past));
}
await enterGame(page, served.url, `${player}&host=${host}`);
await page.setViewportSize({ width, height });
const held = live ? undefined : await holdGame(page, served.world);
const game = held ?? await liveGame(page);

/** What the server has been asked since the last look at it, and what it took for it. */
const asked: string[] = [];
let events: { at: number; line: string }[] = [];
const start = served.world.clock();
await page.exposeFunction('tell', (at: number, line: string) => void events.push({ at, line }));
await page.evaluate('inside().then(({ tellTaps }) => tellTaps(tell))');
let taken = '';
when('spent', (_role, { id, count }) => void (taken += ` took ${count} of ${id}`));
when('moneyPaid', (_role, { price }) => void asked.push(`¥${price} paid`));
for (const [opcode, answer] of handlers) {
  handlers.set(opcode, (role, body) => {
    taken = '';
    let end = '';
    try {
      return answer(role, body);
    } catch (error) {
      if (error instanceof Refusal) end = ` refused with ${error.state}`;
      throw error;
    } finally {
      asked.push(`${opcode}${taken}${end}`);
      events.push({ at: served.world.clock(), line: `  asked ${asked.at(-1)} ${JSON.stringify(body) ?? ''}` });
    }
  });
}

let pictures = 0;
const save = async (picture: Buffer) => {
  const file = `${DIR}/${String(++pictures).padStart(4, '0')}.png`;
  await sharp(picture).png().toFile(file);
  return file;
};
async function pass(ms: number) {
  const step = live ? ms : STEP;
  for (let left = ms; left > 0; left -= step) await game.pass(Math.min(left, step));
}
async function leap(ms: number, step: number) {
  if (!held) throw new Error('a clock that runs by itself is moved on by: command /clock {"days":1}');
  await held.leap(ms, step);
}
async function taps(x: number, y: number, count: number, ms: number) {
  for (let i = 0; i < count; i++) {
    await game.tap(x, y, ms);
    await pass(ms);
  }
}
async function film(count: number, ms: number) {
  const small = { width: 300, height: Math.round((300 * height) / width) };
  const pictures: Buffer[] = [];
  for (let next = Date.now(); pictures.length < count; next += ms) {
    pictures.push(await game.look());
    // a live game has gone on meanwhile
    await pass(live ? Math.max(0, next + ms - Date.now()) : ms);
  }
  const frames = await Promise.all(pictures.map(async (picture, i) => (
    { input: await sharp(picture).resize(small).toBuffer(), left: i * (small.width + 4), top: 0 })));
  const strip = { width: count * (small.width + 4), height: small.height, channels: 3 as const, background: 'black' };
  return save(await sharp({ create: strip }).composite(frames).png().toBuffer());
}
async function drag(x: number, y: number, toX: number, toY: number) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: at });
  await touch('touchStart', { x, y });
  for (let part = 0.1; part <= 1; part += 0.1) {
    await pass(33);
    await touch('touchMove', { x: x + (toX - x) * part, y: y + (toY - y) * part });
  }
  await touch('touchEnd');
  await finger.detach();
}

const orders: Record<string, (text: string, ...numbers: number[]) => unknown> = {
  tap: (_, x, y, ms = STEP) => taps(x, y, 1, ms),
  taps: (_, x, y, count, ms) => taps(x, y, count, ms),
  drag: (_, ...way) => drag(...(way as [number, number, number, number])),
  type: async (text) => page.keyboard.insertText(text),
  pass: (_, ms) => pass(ms),
  look: async () => save(await game.look()),
  film: (_, count, ms) => film(count, ms),
  late: (_, ms) => void (served.world.faults.late = ms),
  offline: async () => {
    await page.context().setOffline(true);
    served.world.goAway();
  },
  online: async () => {
    served.world.comeBack();
    await page.context().setOffline(false);
  },
  hours: (_, hours, step = 1) => leap(hours * HOUR, step * SECOND),
  sleep: async (_, hours) => {
    if (held) await orders.offline('');
    await leap(hours * HOUR, hours * HOUR);
    await orders.online('');
  },
  open: async (text, place) => {
    const argument = text.split(' ').slice(1).join(' ') || 'undefined';
    await page.evaluate(`inside().then(({ openView, route }) => {
      ${place ? `route(${place}` : `void openView('${text.split(' ')[0]}'`}, ${argument});
    })`);
    await pass(OPENS_MS);
  },
  keep: (file) => writeFileSync(file, JSON.stringify({ ...JSON.parse(served.world.tell()), until: served.world.now() })),
  taplog: async () => {
    // what the page tells comes in order
    await page.evaluate('0');
    const lines = events.toSorted((one, other) => one.at - other.at).map(({ at, line }) => `${((at - start) / SECOND).toFixed(2).padStart(8)} ${line}`);
    events = [];
    return lines.join('\n') || 'nothing';
  },
  asked: () => asked.splice(0).join(', ') || 'nothing',
  value: (text) => page.evaluate(`inside().then(({ App, momentsNow, services, user, viewOf }) => JSON.stringify(${text}) ?? 'undefined')`),
  command: (text) => runCommand(served.world, text.split(' ')[0], text.split(' ').slice(1).join(' ')) ?? 'no such command',
};

const server = createServer(async (request, response) => {
  const text = (await request.toArray()).join('');
  for (const order of text.split(/[;\n]/).map((one) => one.trim()).filter(Boolean)) {
    const [name, ...rest] = order.split(' ');
    if (name === 'quit') {
      response.end();
      await browser.close();
      await served.close();
      process.exit(0);
    }
    try {
      if (name.startsWith('tap') && /^[A-Z]/.test(rest[0])) {
        const code = (text: string) => page.evaluate(`inside().then(({ viewOf }) => ${text})`);
        rest.splice(0, 1, ...(await middleOf(rest[0], code)).map(String));
      }
      const answer = await (orders[name] ?? (() => 'no such order'))(rest.join(' '), ...rest.map(Number));
      if (answer) response.write(`${answer}\n`);
    } catch (error) {
      response.write(`${order}: ${error}\n`);
    }
  }
  response.end(told.splice(0).map((line) => `${line}\n`).join(''));
});
server.listen(Number(port), 'localhost', () => console.log(`ready: curl -d 'look' localhost:${port}`));
