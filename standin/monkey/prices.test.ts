import { afterAll, expect, test, vi } from 'vitest';
import { platform } from '../../src/boot/PlatformAdapter.ts';
import { advance, tap } from '../../src/engine/testing.ts';
import { when } from '../game/events.ts';
import { everyWindow, FRAME_MS, newestWindow, offered } from './everyWindow.ts';
import { isInReach } from './moves.ts';
import { asPrice, priceOn } from './priceOn.ts';

/** What was paid since the last look: as buttons show it. */
let paid: string[] = [];
afterAll(when('spent', (_role, { id, count }) => {
  paid.push(asPrice(id, count));
}));

test('what a button shows is what a tap on it takes', async () => {
  const wrong: string[] = [];
  let payers = 0;
  await everyWindow('veteran', async (place, open) => {
    vi.spyOn(platform, 'pay').mockImplementation(async ({ money }) => void paid.push(`¥${money}`));
    const window = newestWindow();
    for (let i = 0; i < offered().length; i++) {
      const button = offered()[i];
      const shown = priceOn(button);
      if (!shown || !isInReach(button)) continue;
      paid = [];
      tap(button);
      await advance(400, FRAME_MS);
      payers += paid.length ? 1 : 0;
      if (paid.length && String(paid) !== shown) wrong.push(`${place}: ${shown}, but paid ${paid}`);
      if (newestWindow() !== window) await open();
    }
  });
  expect(wrong).toEqual([]);
  expect(payers).toBeGreaterThan(7);
});
