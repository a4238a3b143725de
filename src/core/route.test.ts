import { expect, test, vi } from 'vitest';
import { neighbours } from '../../standin/game/crowd.ts';
import { login } from '../../standin/login.ts';
import { Rect } from '../engine/components/Rect.ts';
import { stage } from '../engine/display/Stage.ts';
import { advance, tap } from '../engine/testing.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { beginErrand } from '../framework/place.ts';
import { regRoute, route } from './route.ts';
import { services } from './services.ts';
import { closeView, loadView, openView, viewOf } from './views.ts';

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

test('a window that comes late doesn\'t open when players have opened another one since, and closed it', async () => {
  const { world, until } = await login();
  for (const name of ['AvatarInfoPopView', 'BagView'] as const) await until(loadView(name));
  world.faults.late = 1000;
  for (const goesOn of [false, true]) {
    beginErrand();
    void services.playerCard.lookAvatar(neighbours()[0].id);
    await advance(200);
    if (goesOn) {
      beginErrand();
      void openView('BagView');
      await advance(300);
      beginErrand();
      closeView('BagView');
    }
    await advance(1500);
    expect(viewOf('AvatarInfoPopView') === undefined).toBe(goesOn);
    closeView('AvatarInfoPopView');
    await advance(500);
  }
});
