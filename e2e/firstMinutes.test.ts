import { expect, onTestFailed, test } from 'vitest';
import { enterGame } from '../tools/enterGame.ts';
import { FOLLOW, type Pointed, WHAT_NEXT } from '../tools/whatNext.ts';
import { CLIENT } from './client.ts';
import { inGame, journey } from './journey.ts';

const LONGEST_MS = 480_000;
/** Whoever taps sooner hasn't seen what has come under the finger. */
const SEES_MS = 450;
/** On a busy machine what a tap has closed is still there for a while. */
const AGAIN_MS = 1500;
/** The hand shows this page's tab only where its button takes a while to come. */
const COMMANDER_TAB = 902;

const started = journey({ built: CLIENT });

test('whoever taps only what they are shown comes from the opening story through the whole tutorial', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  await enterGame(page, started.served.url);
  await inGame(page, FOLLOW);
  const story = new Set<string>();
  onTestFailed(async () => console.error('They stand before', await inGame(page, `({
    wanted: ${WHAT_NEXT}, steps: [...globalThis.steps].join(' '), teams: user.guide.gs, level: user.levels.passLevel,
    views: [...App.ViewMgr._opens.values()].filter((view) => view.stage).map((view) => String(view.skinName)).join(' '),
  })`)));
  let seen: Pointed | undefined;
  let tapped: Pointed | undefined;
  let tappedAt = 0;
  const next = async () => {
    const to = await inGame<Pointed | undefined>(page, WHAT_NEXT);
    // a hand that still moves isn't tapped
    const isAgain = to?.x === tapped?.x && to?.y === tapped?.y;
    if (to && to.x === seen?.x && to.y === seen.y && Date.now() - tappedAt > (isAgain ? AGAIN_MS : SEES_MS)) {
      tappedAt = Date.now();
      tapped = to;
      if (to.what) story.add(to.what);
      await page.touchscreen.tap(to.x, to.y);
    }
    seen = to;
    const steps = await inGame<number[]>(page, '[...globalThis.steps]');
    return steps.filter((step) => step !== COMMANDER_TAB);
  };
  await expect.poll(next, { timeout: LONGEST_MS, interval: 200 }).toEqual([101, 102, 202, 203, 204, 301, 302, 303, 401, 402, 404, 405, 901, 903, 904, 802, 1101, 1102, 1103, 501, 502, 503]);
  expect([...story]).toEqual(['arms', 'shot', 'name', 'gift']);
  expect(await inGame(page, '[user.levels.passLevel >= 6, user.equip.wears.length > 0]')).toEqual([true, true]);
  expect(errors).toEqual([]);
}, LONGEST_MS + 20_000);
