import { expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { Rect } from '../engine/components/Rect.ts';
import { stage } from '../engine/display/Stage.ts';
import { advance, tap } from '../engine/testing.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { regRoute, route } from './route.ts';

test('who runs out in a row of quick steps is led nowhere; who asks again after a pause is', async () => {
  await login();
  const owner = stage.addChild(Object.assign(new Rect(), { width: 100, height: 100, touchEnabled: true }));
  const lead = vi.fn();
  regRoute(20_999, lead);
  owner.taps = 'step';
  owner.addComponent(Click).trigger = () => void route(20_999);
  const counts = [];
  await advance(400);
  for (const pause of [300, 300, 350, 500, 300]) {
    tap({ x: 50, y: 50 });
    counts.push(lead.mock.calls.length);
    await advance(pause);
  }
  expect(counts).toEqual([1, 1, 1, 1, 2]);
});
