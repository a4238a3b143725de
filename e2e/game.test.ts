/*
 * Brings a new player into the game, takes the game's server away until the client logs a try to
 * reconnect, then lets it come back and waits until no tries are counted and no tip is on the
 * stage.
 */
import { expect, test } from 'vitest';
import { enterGame } from '../tools/enterGame.ts';
import { CLIENT } from './client.ts';
import { inGame, journey } from './journey.ts';

const started = journey({ built: CLIENT });

test('a new player comes into the game, and a lost connection is restored without asking', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  await enterGame(page, started.served.url);
  expect(errors).toEqual([]);
  // The wait begins before the server goes away, so that a quick first try isn't missed.
  const tries = page.waitForEvent('console', (message) => message.text().includes('重连'));
  started.served.world.goAway();
  await tries;
  started.served.world.comeBack();
  const state = '({ reconnectNum: MainData.accountData.reconnectNum, tip: MainData.loginTips?.stage !== undefined })';
  await expect.poll(() => inGame(page, state)).toEqual({ reconnectNum: 0, tip: false });
  expect(started.served.world.sessions.size).toBe(1);
});
