import sharp from 'sharp';
import { expect, test } from 'vitest';
import { furnish } from '../standin/game/game.ts';
import { seasoned } from '../standin/game/guide/guide.ts';
import { levels } from '../standin/game/campaign/levels.ts';
import { enterGame } from '../tools/enterGame.ts';
import { CLIENT } from './client.ts';
import { inGame, journey } from './journey.ts';

const MINUTE = 60_000;
/** Where a new player's role is. */
const SERVER = 16;
const ENEMY = [460, 640] as const;
/** What a returning player taps on the login screen: the notice away, then the button. */
const NOTICE_CLOSE = [630, 297] as const;
const ENTER = [360, 1035] as const;
/** Nothing but the land: without it the screen is nearly black there. */
const LAND = { x: 580, y: 460, width: 60, height: 40 };
const BRIGHT = 70;

const started = journey({ built: CLIENT });

test('a new player loses the line, wins a wave, claims what the army has earned, and finds it all again', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  const ask = <T>(what: string) => inGame<T>(page, what);
  const isPlaying = () => ask<boolean>('GameData.readyNotify');
  const { world } = started.served;
  const comeBack = async (away = 0) => {
    await page.reload();
    await expect.poll(() => world.sessions.size).toBe(0);
    world.ahead += away;
    await expect.poll(async () => {
      if (await isPlaying()) return true;
      await page.touchscreen.tap(...NOTICE_CLOSE);
      await page.touchscreen.tap(...ENTER);
      return isPlaying();
    }, { timeout: 30_000, interval: 1500 }).toBe(true);
  };

  // the tutorial would cover what is tapped here
  const role = world.role('qv_soldier', SERVER);
  furnish(role, seasoned);
  await enterGame(page, started.served.url, 'soldier');
  world.goAway();
  await new Promise((done) => { setTimeout(done, 7000); });
  world.comeBack();
  await expect.poll(async () => world.sessions.size > 0 && isPlaying(), { timeout: 15_000 }).toBe(true);
  expect(await ask('!MainData.loginTips')).toBe(true);

  await expect.poll(async () => {
    await page.touchscreen.tap(...ENEMY);
    return ask('user.levels.round');
  }, { timeout: 60_000 }).toBe(1);
  expect(levels(role).lost, 'a bad line costs no morale').toBe(0);
  const landColours = async () => (await sharp(await page.screenshot({ clip: LAND })).stats()).channels.map(({ mean }) => mean);
  await expect.poll(async () => Math.max(...await landColours()), { timeout: 15_000 }).toBeGreaterThan(BRIGHT);

  // the first level is passed, and the player was away for a while
  levels(role).passed = 1;
  await comeBack(30 * MINUTE);
  const claim = "viewOf('IdleAwardsView')?.btnEarn?.toStage(60, 30)";
  await expect.poll(() => ask(claim), { timeout: 20_000 }).toBeTruthy();
  const gold = Number(await ask('user.resource.gold'));
  await expect.poll(() => ask("viewOf('IdleAwardsView').grpList.numChildren"), { timeout: 10_000 }).toBeGreaterThan(0);
  // the window takes taps when it has been seen, and its button moves while it opens
  await expect.poll(async () => {
    const at = await ask<{ x: number; y: number } | undefined>(`(({ x, y } = {}) => x && { x, y })(${claim})`);
    if (at) await page.touchscreen.tap(at.x, at.y);
    return Number(await ask('user.resource.gold'));
  }, { timeout: 30_000, interval: 1000 }).toBeGreaterThan(gold);

  const progress = '[user.levels.passLevel, Number(user.resource.gold) > 1000]';
  await comeBack();
  expect(await ask(progress)).toEqual([1, true]);
  // the browser itself tells of the lost line
  expect(errors.filter((error) => !error.startsWith('WebSocket connection'))).toEqual([]);
});
