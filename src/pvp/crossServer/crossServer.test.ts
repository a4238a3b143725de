/*
 * Checks the hall against a simulated login: which modes it lists and what their cards say, the
 * way back from a mode's view, the countdown texts while the server is silent, and the
 * cross-server mark with the red dots. The tests write straight into config rows and the server's
 * data, so these values must be set before the hall or the helper reads them.
 */
import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, spend, tap } from '../../engine/testing.ts';
import type { PopupView } from '../../ui/popups/PopupView.ts';
import { CrossServerUtils } from './CrossServerUtils.ts';

const [MINES, POST, BOSS, GUNFIGHT] = [25, 48, 55, 95];
const listed = () => CrossServerUtils.getAllEntrenceInfo().map(({ systemId }) => systemId);

test('the hall lists what this host and edition have, and says what the player still lacks', async () => {
  const { until } = await login({ levels: { passed: 66 } });
  await loadView('CrossServerHallView');
  // On server day 5 the mines lack 7 - 5 = 2 days, while level 66 already passes 10. The next line
  // does the reverse: no days to wait, but level 70 is still ahead. So each card should hold just
  // one number.
  Object.assign(OpenConfig.getOpenConfig(MINES)!, { paper: 10, time: 7 });
  Object.assign(OpenConfig.getOpenConfig(POST)!, { paper: 70, time: 0 });
  user.server.serverData.od = 5;
  await until(openView('CrossServerHallView'));
  await advance(300);
  const rows = rowsIn<any>(viewOf('CrossServerHallView')!.grpList);
  const textOf = (id: number) => rows.find(({ data }) => data.systemId === id).card.labText.text;
  expect(rows.map(({ data }) => data.systemId)).toEqual([BOSS, POST, GUNFIGHT, MINES]);
  expect([textOf(MINES), textOf(POST)]).toEqual([expect.stringMatching(/^\D*2\D*$/), expect.stringMatching(/^\D*70\D*$/)]);

  const { checkFuncON } = platform;
  // Turns off a single function and passes other ids on to the real check, called on `platform` so
  // that it keeps its `this`.
  platform.checkFuncON = (id: number) => id !== FunctionID.SPACE_TIME && checkFuncON.call(platform, id);
  expect(listed()).toEqual([POST, GUNFIGHT, MINES]);
  platform.checkFuncON = checkFuncON;
});

test.each([['SpaceTimeMainView', BOSS, 5701], ['DefenseMainView', POST, 4801]] as const)('%s leads back to the hall, but only who has come from there', async (name, system, place) => {
  const { until } = await login({ levels: { passed: 100 } });
  for (const view of ['CrossServerHallView', name] as const) await loadView(view);
  // Closes the mode's view and answers whether the hall is there afterwards. The waits give the
  // views time to open and to close.
  const leave = async () => {
    await advance(1500);
    (viewOf(name) as unknown as PopupView).closeWidget();
    await advance(500);
    return viewOf('CrossServerHallView') !== undefined;
  };
  // The first visit goes straight by route, with no hall before it, so leaving must not bring one
  // up. The second goes through the card's button in the hall.
  route(place);
  const fromElsewhere = await leave();
  await until(openView('CrossServerHallView'));
  await advance(500);
  tap(rowsIn<any>(viewOf('CrossServerHallView')!.grpList).find(({ data }) => data.systemId === system).card.btnLink);
  expect([fromElsewhere, await leave()]).toEqual([false, true]);
});

test('without a line the hall says of no mode whose time has come that it is still to open', async () => {
  const { world } = await login({ levels: { passed: 300 } });
  await advance(3000);
  const toOpen = () => CrossServerUtils.getAllEntrenceInfo().filter(({ stateStr }) => stateStr.includes('后开启')).length;
  const before = toOpen();
  world.goAway();
  // A whole day passes with the server gone, so countdowns run out with no message of a new phase.
  // The two texts counted before must then vanish by themselves.
  spend(24 * 3_600_000);
  await advance(1100);
  expect([before, toOpen()]).toEqual([2, 0]);
});

test('the first rule for the day tells whether several servers play together; the gunfight calls nobody', async () => {
  await login({ levels: { passed: 66 } });
  OpenConfig.getOpenConfig(GUNFIGHT)!.crossrule = '1,2';
  // Days 7 and 8, and 30 and 31, lie on both sides of a change, which tests that the first and
  // last day of the span count.
  const marks = [1, 7, 8, 30, 31].map((day) => {
    user.server.serverData.od = day;
    return CrossServerUtils.judeIsShowCrossMark(GUNFIGHT);
  });
  expect(marks).toEqual([false, false, true, true, false]);

  expect(CrossServerUtils.getEntranceAllRed()).toBe(false);
  // Defining the property on the service itself also works where `Red` is a getter without a
  // setter. One red mode is enough for the hall's dot, while the gunfight's own stays off.
  Object.defineProperty(services.mineWar, 'Red', { value: true, configurable: true });
  expect([CrossServerUtils.getEntranceAllRed(), CrossServerUtils.getEntranceRed(GUNFIGHT)]).toEqual([true, false]);
});
