import { afterAll, beforeAll, expect, test } from 'vitest';
import { levels } from '../standin/game/levels.ts';
import { serve } from '../standin/serve.ts';
import { Browser, COARSE } from '../tools/Browser.ts';
import { enterGame } from '../tools/enterGame.ts';

const MINUTE = 60_000;
const PLAYER = 'road';
/** Where a player without roles begins. */
const SERVER = 16;
const ENEMY = [460, 640] as const;
/** What a returning player taps on the login screen: the notice away, then the button. */
const NOTICE_CLOSE = [630, 297] as const;
const ENTER = [360, 1035] as const;

let served: Awaited<ReturnType<typeof serve>>;
let browser: Browser;
beforeAll(async () => {
  served = await serve();
  browser = await Browser.start(COARSE);
});
afterAll(async () => {
  await browser?.close();
  await served?.close();
});

test('a new player wins a wave, claims what the army has earned, and finds it all again', async () => {
  const { page, errors } = await browser.open('about:blank');
  // as text: the test runner would rewrite the import
  const modules = "Promise.all(['user', 'views'].map((file) => import('/src/core/' + file + '.ts')))";
  const ask = <T>(what: string) =>
    page.evaluate(`${modules}.then(([{ user }, { viewOf }]) => ${what})`) as Promise<T>;
  const isPlaying = () => page.evaluate("import('/src/core/GameData.ts').then(({ GameData }) => GameData.readyNotify)");
  const comeBack = async () => {
    await page.reload();
    await expect.poll(async () => {
      if (await isPlaying()) return true;
      await page.touchscreen.tap(...NOTICE_CLOSE);
      await page.touchscreen.tap(...ENTER);
      return isPlaying();
    }, { timeout: 30_000, interval: 1500 }).toBe(true);
  };

  await enterGame(page, served.url, PLAYER);
  const role = served.world.role(`qv_${PLAYER}`, SERVER);
  await expect.poll(async () => {
    await page.touchscreen.tap(...ENEMY);
    return ask('user.levels.round');
  }, { timeout: 60_000 }).toBe(1);

  // the first level is passed, and the player was away for a while
  Object.assign(levels(role), { passed: 1, since: Date.now() - 30 * MINUTE });
  await comeBack();
  const claim = "viewOf('IdleAwardsView')?.btnEarn?.toStage(60, 30)";
  await expect.poll(() => ask(claim), { timeout: 20_000 }).toBeTruthy();
  const gold = Number(await ask('user.resource.gold'));
  await expect.poll(() => ask("viewOf('IdleAwardsView').grpList.numChildren"), { timeout: 10_000 }).toBeGreaterThan(0);
  const { x, y } = await ask<{ x: number; y: number }>(`(({ x, y }) => ({ x, y }))(${claim})`);
  await page.touchscreen.tap(x, y);
  await expect.poll(async () => Number(await ask('user.resource.gold'))).toBeGreaterThan(gold);

  const progress = '[user.levels.passLevel, Number(user.resource.gold) > 1000]';
  await comeBack();
  expect(await ask(progress)).toEqual([1, true]);
  expect(errors).toEqual([]);
});
