import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { buildClient, CLIENT } from '../e2e/client.ts';
import { furnish } from '../standin/game/game.ts';
import { serve } from '../standin/serve.ts';
import { Browser, PHONE } from './Browser.ts';
import { enterGame } from './enterGame.ts';
import { FOLLOW, type Pointed, WHAT_NEXT } from './whatNext.ts';

// Plays a new player's first minutes in their real time, and shows them as strips of pictures:
// npm run newcomer -- --minutes 10 --every 3 --size 720x1560
// With --hurry the army fights twenty times as fast while nothing is shown. With --past he has come further already:
// --past '{"player":{"named":1},"firstLogin":{"got":1},"levels":{"passed":18},"guide":{"open":[20]}}'

/** So long somebody looks before he taps, and reads a line of a talk. */
const LOOKS_MS = 900;
const READS_MS = 2200;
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
  page.evaluate(`inside().then(({ App, services, user, viewOf, hideGuideViews }) => (${code}))`) as Promise<T>;
const BALLOON = `(() => {
  const balloon = viewOf('AirdropView')?.balloon;
  return balloon?.stage && balloon.toStage(balloon.width / 2, balloon.height / 2);
})()`;
/** The way out of the window that the player was led into, when nobody leads him any more. */
const WAY_OUT = `(() => {
  if (user.guide.gs?.length) return undefined;
  const window = [...App.ViewMgr._opens.values()].filter((view) => view.stage && /^UI_(Main|Popup)/.test(view.parent.name)).at(-1);
  const frame = window?.comTop ?? window?.comPopTop ?? window?.panel;
  const button = window?.btnClose ?? window?.btnBack ?? frame?.btnBack;
  return button?.stage && button.toStage(button.width / 2, button.height / 2);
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
  await page.addScriptTag({ type: 'module', url: '/door.js' });
  if (wish.hurry) await inGame(FOLLOW);
  const start = Date.now();
  const seconds = () => (Date.now() - start) / 1000;
  let seen: Pointed | undefined;
  let since = Date.now();
  let told = '';
  let shown = -Infinity;
  while (seconds() < Number(wish.minutes) * 60) {
    const { next, at, views } = await inGame<{ next?: Pointed; at: string; views: string }>(STATE);
    const now = `${at.padEnd(24)} ${views}`;
    if (now !== told) console.log(seconds().toFixed(0).padStart(4), told = now);
    if (seconds() - shown >= Number(wish.every)) {
      shown = seconds();
      const picture = await page.screenshot({ type: 'jpeg', quality: 88, path: `${folder}/${shown.toFixed(1).padStart(5, '0')}.jpg` });
      const mark = `<svg width="${SMALL}" height="22"><rect width="44" height="22"/><text x="4" y="17" font-size="18" font-family="monospace" fill="#fff">${shown.toFixed(0)}</text></svg>`;
      strip.push(await sharp(await sharp(picture).resize(SMALL).toBuffer()).composite([{ input: Buffer.from(mark), left: 0, top: 0 }]).jpeg().toBuffer());
      if (strip.length === COLUMNS * ROWS) await writeStrip();
    }
    if (next?.x !== seen?.x || next?.y !== seen?.y) since = Date.now();
    seen = next;
    const isTalk = at.includes('alk') || at.endsWith('giveArms') || at.endsWith('preparetogo');
    const patience = next?.what === 'shot' ? 0 : next ? isTalk ? READS_MS : LOOKS_MS : PLAYS_MS;
    if (Date.now() - since >= patience && (next || !at.match(/[a-z]/))) {
      const { x, y } = next ?? (await inGame<typeof BATTLEFIELD | undefined>(`${WAY_OUT} ?? ${BALLOON}`)) ?? BATTLEFIELD;
      await page.touchscreen.tap(x, y);
      since = Date.now();
    }
    await page.waitForTimeout(120);
  }
  for (const error of errors) console.error(error);
} finally {
  await writeStrip();
  await browser.close();
  await served.close();
}
