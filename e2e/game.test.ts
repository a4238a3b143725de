import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { serve } from '../standin/serve.ts';
import { Browser, COARSE } from '../tools/Browser.ts';
import { enterGame } from '../tools/enterGame.ts';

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

test('a new player comes into the game, and a lost connection is restored without a word', async () => {
  const { page, errors } = await browser.open('about:blank');
  await enterGame(page, served.url);
  expect(errors).toEqual([]);
  const tries = page.waitForEvent('console', (message) => message.text().includes('重连'));
  served.world.goAway();
  await tries;
  served.world.comeBack();
  await expect.poll(() => stateOf(page)).toEqual({ reconnectNum: 0, tip: false });
  expect(served.world.sessions.size).toBe(1);
});

test('the production build plays too', async () => {
  const built = await serve({ built: true });
  try {
    const { page, errors } = await browser.open('about:blank');
    await enterGame(page, built.url);
    expect(errors).toEqual([]);
  } finally {
    await built.close();
  }
});

// as text: the test runner would rewrite the import
const stateOf = (page: Page) => page.evaluate(`import('/src/boot/MainData.ts').then(({ MainData }) => (
  { reconnectNum: MainData.accountData.reconnectNum, tip: MainData.loginTips?.stage !== undefined }
))`);
