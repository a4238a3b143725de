import { mkdirSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { buildClient, CLIENT } from '../e2e/client.ts';
import { furnish } from '../standin/game/game.ts';
import { serve } from '../standin/serve.ts';
import { Browser, PHONE } from './Browser.ts';
import { enterGame } from './enterGame.ts';
import { holdGame } from './heldGame.ts';
import { FOLLOW, HELP, type Pointed, WHAT_NEXT } from './whatNext.ts';

// Plays a new player's first minutes at the pace of a good phone, and shows them as strips of pictures:
// npm run newcomer -- --minutes 10 --every 3 --size 720x1560
// With --hurry the army fights twenty times as fast while nothing is shown. With --past they have come further already:
// --past '{"player":{"named":1},"firstLogin":{"got":1},"levels":{"passed":18},"guide":{"open":[20]}}'

/** Time that somebody looks before a tap, and reads a line of a talk. */
const LOOKS_MS = 900;
const READS_MS = 2200;
const BEAT_MS = 100;
/** Who isn't led taps at the battlefield now and then. */
const PLAYS_MS = 1500;
const BATTLEFIELD = { x: 470, y: 640 };
/** Where a new player's role is. */
const SERVER = 16;
const COLUMNS = 8;
const ROWS = 3;
const SMALL = 240;

const { values: wish } = parseArgs({
  options: {
    size: { type: 'string', default: `${PHONE.width}x${PHONE.height}` },
    minutes: { type: 'string', default: '10' },
    every: { type: 'string', default: '3' },
    out: { type: 'string', default: 'newcomer' },
    hurry: { type: 'boolean' },
    past: { type: 'string' },
  },
});
const [width, height] = wish.size.split('x').map(Number);
const folder = `shots/${wish.out}`;
mkdirSync(folder, { recursive: true });

await buildClient();
const served = await serve({ built: CLIENT });
const browser = await Browser.start({ pixelRatio: 1, restMs: 20 });
const { page, errors } = await browser.open('about:blank', { width, height });
const inGame = <T>(code: string) =>
  page.evaluate(`inside().then(({ App, services, user, viewOf, momentsNow }) => (${code}))`) as Promise<T>;
/** What a player does whom nobody leads: they leave the window that they were led into, take what a task has ready, and the airdrop. */
const OF_HIS_OWN = `(() => {
  const place = (part) => part?.stage && part.toStage(part.width / 2, part.height / 2);
  if (user.guide.gs?.some((team) => !${JSON.stringify(HELP)}.includes(team))) return undefined;
  const windows = [...App.ViewMgr._opens.values()].filter((view) => view.stage && /^UI_(Main|Popup)/.test(view.parent.name));
  const ways = windows.map((view) => view.btnClose ?? view.btnBack ?? (view.comTop ?? view.comPopTop ?? view.panel)?.btnBack);
  const bar = viewOf('NewbieTaskbarView');
  return place(ways.findLast((button) => button?.stage)) ?? place(bar?.grpReceClick?.visible ? bar.grpReceClick : undefined)
    ?? place(viewOf('AirdropView')?.balloon);
})()`;
const STATE = `({
  next: ${WHAT_NEXT},
  at: [user.levels.passLevel, user.levels.idleInfo?.w, services.guide.isInStory ? services.story.getState() : services.guide.handData?.stepConf.id ?? ''].join(' '),
  views: [...App.ViewMgr._opens.values()].filter((view) => view.stage).map((view) => String(view.skinName).replace(/^skins.|(View)?Skin$/g, '')).join(' '),
})`;

const strip: Buffer[] = [];
let strips = 0;
async function writeStrip() {
  if (!strip.length) return;
  const tall = Math.round(SMALL * height / width);
  const rows = Math.ceil(strip.length / COLUMNS);
  await sharp({ create: { width: COLUMNS * SMALL, height: rows * tall, channels: 3, background: '#000' } })
    .composite(strip.splice(0).map((input, index) => ({ input, left: index % COLUMNS * SMALL, top: Math.floor(index / COLUMNS) * tall })))
    .png({ palette: true }).toFile(`${folder}/strip${String(++strips).padStart(2, '0')}.png`);
}

try {
  const player = `p${Date.now().toString(36)}`;
  if (wish.past) furnish(served.world.role(`qv_${player}`, SERVER), JSON.parse(wish.past));
  await enterGame(page, served.url, player);
  const { pass, look } = await holdGame(page, served.world);
  if (wish.hurry) await inGame(FOLLOW);
  let time = 0;
  const seconds = () => time / 1000;
  let seen: Pointed | undefined;
  let since = time;
  let told = '';
  let shown = -Infinity;
  while (seconds() < Number(wish.minutes) * 60) {
    const { next, at, views } = await inGame<{ next?: Pointed; at: string; views: string }>(STATE);
    const now = `${at.padEnd(24)} ${views}`;
    if (now !== told) {
      console.log(seconds().toFixed(0).padStart(4), told = now);
      // there is something new to look at
      since = time;
    }
    if (seconds() - shown >= Number(wish.every)) {
      shown = seconds();
      const picture = await look();
      writeFileSync(`${folder}/${shown.toFixed(0).padStart(3, '0')}.jpg`, picture);
      const mark = `<svg width="${SMALL}" height="22"><rect width="44" height="22"/><text x="4" y="17" font-size="18" font-family="monospace" fill="#fff">${shown.toFixed(0)}</text></svg>`;
      strip.push(await sharp(await sharp(picture).resize(SMALL).toBuffer()).composite([{ input: Buffer.from(mark), left: 0, top: 0 }]).jpeg().toBuffer());
      if (strip.length === COLUMNS * ROWS) await writeStrip();
    }
    if (next?.x !== seen?.x || next?.y !== seen?.y) since = time;
    seen = next;
    const isTalk = at.includes('alk') || at.endsWith('giveArms') || at.endsWith('preparetogo');
    const patience = next?.what === 'shot' ? 0 : next ? isTalk ? READS_MS : LOOKS_MS : PLAYS_MS;
    if (time - since >= patience && (next || !at.match(/[a-z]/))) {
      const { x, y } = next ?? (await inGame<typeof BATTLEFIELD | undefined>(OF_HIS_OWN)) ?? BATTLEFIELD;
      await page.touchscreen.tap(x, y);
      since = time;
    }
    await pass(BEAT_MS);
    time += BEAT_MS;
  }
  for (const error of errors) console.error(error);
} finally {
  await writeStrip();
  await browser.close();
  await served.close();
}
