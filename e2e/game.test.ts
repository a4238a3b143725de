import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { serve } from '../standin/serve.ts';
import { enterGame } from '../tools/enterGame.ts';
import { journey } from './journey.ts';

const started = journey();

test('a new player comes into the game, and a lost connection is restored without asking', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  await enterGame(page, started.served.url);
  expect(errors).toEqual([]);
  const tries = page.waitForEvent('console', (message) => message.text().includes('重连'));
  started.served.world.goAway();
  await tries;
  started.served.world.comeBack();
  await expect.poll(() => stateOf(page)).toEqual({ reconnectNum: 0, tip: false });
  expect(started.served.world.sessions.size).toBe(1);
});

test('the production build plays too', async () => {
  const built = await serve({ built: true });
  try {
    const { page, errors } = await started.browser.open('about:blank');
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
