import { expect, test } from 'vitest';
import { login } from '../../../../standin/login.ts';
import { viewOf } from '../../../core/views.ts';
import { advance } from '../../../engine/testing.ts';
import { App } from '../../../framework/App.ts';
import { openClouds, partAfter } from './clouds.ts';

test.each([
  ['is there', () => Promise.resolve(), 2400],
  ['comes late', () => App.TimerMgr.sleep(2500), 3300],
  ['never comes', () => new Promise(() => {}), 3800],
])('clouds part when the land %s', async (_when, land, lasts) => {
  await login();
  openClouds();
  void partAfter(land());
  let ms = 0;
  for (; ms < 8000 && (ms === 0 || viewOf('CloudView')?.stage); ms += 100) await advance(100);
  expect(Math.abs(ms - lasts)).toBeLessThanOrEqual(300);
});
