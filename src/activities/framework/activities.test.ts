import { beforeEach, expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { push } from '../../../standin/game/game.ts';
import type { World } from '../../../standin/game/World.ts';
import { login } from '../../../standin/login.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { askedHere } from '../../core/attention.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, isShown, loadView, openView, viewOf, type ViewName } from '../../core/views.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { CommonBuyItemView } from '../../ui/popups/CommonBuyItemView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActivityConfig, type EntranceRow } from './ActivityConfig.ts';
import { ActModelBase } from './ActModelBase.ts';
import { activityRegistry } from './activityRegistry.ts';
import { HeldBack } from './HeldBack.ts';

const LOGIN_REWARDS = 10008;
const FESTIVAL = 10038;
const HOLIDAY_LOGIN = 10044;
const SCRATCH_CARD = 10035;
const ENTRANCE = 104;
const FESTIVALS = 121;
const OPEN_ACTIVITY = 20018;
const OPEN_ENTRANCE = 20019;

const tips = vi.fn();

async function order(world: World, body: object) {
  runCommand(world, '/activity', JSON.stringify(body));
  await advance(100);
}

beforeEach(() => {
  tips.mockClear();
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(tips);
  return () => void vi.restoreAllMocks();
});

test('a record is merged, counted down and shown as long as the activity is there', () => {
  const model = new ActModelBase<{ ag: number[] | null }>();
  expect([model.onFixedUpdate(1), model.remainCountdown, model.reddot()]).toEqual([false, 0, false]);
  model.init({ id: 1, rs: 0.5, actRed: 0, ag: [1], actTemp: { n: '演习', dr: 1 } });
  const { data } = model;
  expect(model.onFixedUpdate(1.02)).toBe(true);
  model.onFixedUpdate(1);
  expect([data!.rs.toFixed(2), model.remainCountdown]).toEqual(['-0.52', 0]);
  model.dailyReset();
  expect(model.reddot()).toBe(true);
  model.rm({ id: 1, ag: null });
  expect([model.isActVisible(), data]).toEqual([false, expect.objectContaining({ ag: null, actTemp: { n: '演习', dr: 1 } })]);
  model.init({ id: 1, actTemp: { n: '演习二' } });
  expect([model.isActVisible(), model.data === data, data!.actTemp]).toEqual([true, true, { n: '演习二' }]);
});

test('activities begin and end while the player looks on, and their entrances with them', async () => {
  const { world } = await login();
  const { activity } = user;
  const entrances = () => services.activityView.availaActFacade.map(({ id }) => id);
  const ids = Object.keys(activityRegistry());
  expect(ids.length).toBeGreaterThan(60);
  // an event that no row of "activity_entrance" names is never seen
  expect(ids.filter((id) => ActivityConfig.getActEntrance(Number(id)) === undefined)).toEqual([]);
  expect([...activity.availableActs]).toEqual([...activity.availableActs].sort((a, b) => a - b));
  await order(world, { id: FESTIVAL, state: 'open', seconds: 3600 });
  const left = activity.models[FESTIVAL]!.remainCountdown;
  await advance(3000);
  expect(left - activity.models[FESTIVAL]!.remainCountdown).toBeCloseTo(3, 0);
  expect(entrances()).toEqual(expect.arrayContaining([ENTRANCE, 121]));

  void services.activity;
  await order(world, { id: FESTIVAL, state: 'closed', seconds: 60 });
  await order(world, { id: FESTIVAL, state: 'gone' });
  expect(tips.mock.calls).toEqual([[i18n(86, '节日登录')], [i18n(87, '节日登录')]]);
  expect(entrances()).not.toContain(121);
  await order(world, { id: FESTIVAL, state: 'open' });
  expect(entrances()).toContain(121);

  world.goAway();
  await advance(1000);
  const before = activity.models[FESTIVAL]!.data!.rs;
  await advance(3000);
  expect(activity.models[FESTIVAL]!.data!.rs).toBe(before);
});

test('what may not be seen is neither listed nor opened', async () => {
  const { role } = await login();
  const isListed = () => services.activityView.getIsOpenActivity(LOGIN_REWARDS);
  const change = async (actTemp: object) => {
    push(role, 2102, { id: LOGIN_REWARDS, actTemp: { n: '七日登录', ...actTemp } });
    await advance(100);
    tips.mockClear();
    route(OPEN_ACTIVITY, LOGIN_REWARDS);
    return [isListed(), tips.mock.calls.length];
  };
  const { passLevel } = user.levels;
  expect(await change({ ul: passLevel + 1 })).toEqual([false, 1]);
  expect(await change({ od: user.server.openDay + 1 })).toEqual([false, 1]);
  push(role, 2103, { id: LOGIN_REWARDS });
  await advance(100);
  vi.spyOn(platform, 'checkFuncON').mockReturnValue(false);
  // where nothing can be bought: without a word
  expect(await change({ sh: 1 })).toEqual([false, 0]);
  vi.mocked(platform.checkFuncON).mockReturnValue(true);
  expect(isListed()).toBe(true);
});

test('each activity can be ordered and ended', async () => {
  const { world } = await login();
  const ids = Object.keys(activityRegistry()).map(Number);
  for (const id of ids) runCommand(world, '/activity', JSON.stringify({ id, state: 'open' }));
  await advance(2000);
  expect(ids.filter((id) => !user.activity.models[id]!.isExist)).toEqual([]);
  for (const id of ids) runCommand(world, '/activity', JSON.stringify({ id, state: 'gone' }));
  await advance(2000);
  expect(user.activity.availableActs).toEqual([]);
});

test('an event that goes takes its own windows along, and what an animation still held back is shown', async () => {
  const { world } = await login();
  await order(world, { id: SCRATCH_CARD, state: 'open' });
  void openView('ScratchCardMainView');
  while (!viewOf('ScratchCardMainView')) await tick();
  const shown = vi.fn();
  const held = new HeldBack<string>(shown);
  held.add('on its way');
  await order(world, { id: FESTIVAL, state: 'open' });
  await order(world, { id: FESTIVAL, state: 'gone' });
  expect([viewOf('ScratchCardMainView') !== undefined, shown.mock.calls.length]).toEqual([true, 0]);
  void openView('ScratchCardSelectView');
  while (!viewOf('ScratchCardSelectView')) await tick();
  await order(world, { id: SCRATCH_CARD, state: 'gone' });
  await advance(100);
  expect(['ScratchCardMainView', 'ScratchCardSelectView'].filter((name) => viewOf(name as ViewName))).toEqual([]);
  expect(shown.mock.calls.map(([results]) => results)).toEqual([['on its way']]);
});

test('what lies over an event goes with it, such as an item\'s details or a pop-up of another event; a page that the player has gone on to stays', async () => {
  const { world } = await login({ levels: { passed: 100 } });
  const stay: string[] = [];
  const choice = { selfItems: [{ k: 1022, v: 1 }], okCallBack: () => {}, data: ItemConfig.getData(1022) };
  for (const [id, name] of [
    [10049, 'CombinePresentTipsView'], [10051, 'CombineDrawRewardView'], [10051, 'CombineDrawShowView'], [10052, 'CombineShopRewardView'],
    [10032, 'BuildPlanChooseView'], [10049, 'BagItemDetailView'], [10049, 'FriendMainView'],
  ] as const) {
    await order(world, { id, state: 'open' });
    route(OPEN_ACTIVITY, id);
    await advance(1000);
    void openView<ViewName>(name, choice);
    while (!viewOf(name)) await tick();
    await order(world, { id, state: 'gone' });
    if (viewOf(name)) stay.push(name);
  }
  expect(stay).toEqual(['FriendMainView']);
});

test('no way leads back to what an event that is over has sold; all other ways stay', async () => {
  const { world, until } = await login({ levels: { passed: 100 } });
  const windows: ViewName[] = ['ActivityView', 'ScratchCardMainView', 'CommonBuyItemView', 'TaskMianView', 'BagView'];
  await Promise.all(windows.map(loadView));
  const leadFrom = async (open: () => unknown, cover: ViewName, ended: number) => {
    await until(Promise.resolve(open()));
    await advance(700);
    await until(openView(cover, { itemId: 1011, costId: 1, price: 30 } as never));
    await advance(700);
    const window = viewOf(cover)!;
    tap(window instanceof CommonBuyItemView ? window.labName : window);
    await until(openView('BagView'));
    await advance(700);
    await order(world, { id: ended, state: 'gone' });
    viewOf('BagView')!.closeWidget();
    await advance(700);
    return windows.filter(isShown);
  };
  for (const id of [FESTIVAL, SCRATCH_CARD]) await order(world, { id, state: 'open' });
  expect(await leadFrom(() => route(OPEN_ENTRANCE, FESTIVALS), 'CommonBuyItemView', FESTIVAL)).toEqual([]);
  expect(await leadFrom(() => {}, 'TaskMianView', SCRATCH_CARD)).toEqual(['TaskMianView']);
  closeView('TaskMianView');
  await order(world, { id: SCRATCH_CARD, state: 'open' });
  expect(await leadFrom(() => openView('ScratchCardMainView'), 'CommonBuyItemView', SCRATCH_CARD)).toEqual([]);
  // what another window sells is still for sale
  await order(world, { id: SCRATCH_CARD, state: 'open' });
  expect(await leadFrom(() => openView('TaskMianView'), 'CommonBuyItemView', SCRATCH_CARD)).toEqual(['CommonBuyItemView', 'TaskMianView']);
});

test('the window follows its activities: a tab for each, and a page for those that have one', async () => {
  const { world } = await login();
  const others = [10044, 10043, 10042, 10045];
  vi.spyOn(services.activityView, 'getActivityFacade')
    .mockImplementation((id) => ({ activityId: id, enterView: () => (id === FESTIVAL ? 'FestivalLoginView' : undefined) }));
  for (const id of others) await order(world, { id, state: 'open', seconds: 3600 });
  await order(world, { id: FESTIVAL, state: 'gone' });
  route(OPEN_ACTIVITY, others[3]);
  while (!viewOf('ActivityView')) await tick();
  await advance(300);
  const view = viewOf('ActivityView')!;
  const state = () => [view.openActivities.length, services.activityView.section, view.grpContainer.numChildren];
  expect(state()).toEqual([4, others[3], 0]);
  // one more begins
  await order(world, { id: FESTIVAL, state: 'open', seconds: 3600 });
  expect(state()).toEqual([5, others[3], 0]);
  services.activityView.changeSection(FESTIVAL);
  while (!view.grpContainer.numChildren) await tick();
  expect(state()).toEqual([5, FESTIVAL, 1]);
  // what was asked on the page before is told to who has left it
  const isHere = askedHere();
  await advance(100);
  expect(isHere()).toBe(true);
  services.activityView.changeSection(others[0]);
  await advance(100);
  expect([...state(), isHere()]).toEqual([5, others[0], 0, false]);

  await order(world, { id: LOGIN_REWARDS, state: 'gone' });
  expect(state()).toEqual([5, others[0], 0]);
  await order(world, { id: others[1], state: 'gone' });
  expect(state()).toEqual([4, FESTIVAL, 1]);
  for (const id of others) await order(world, { id, state: 'gone' });
  expect(state()).toEqual([1, FESTIVAL, 1]);
  await order(world, { id: FESTIVAL, state: 'gone' });
  expect([viewOf('ActivityView'), services.activityView.section]).toEqual([undefined, undefined]);
});

test('an entrance leads to what still runs; when all is over, to what can be claimed', async () => {
  const { world } = await login({ levels: { passed: 100 } });
  const section = async () => {
    route(OPEN_ENTRANCE, FESTIVALS);
    await advance(300);
    const shown = services.activityView.section;
    closeView('ActivityView');
    return shown;
  };
  for (const id of [FESTIVAL, HOLIDAY_LOGIN]) await order(world, { id, state: 'open' });
  const before = await section();
  await order(world, { id: FESTIVAL, state: 'closed' });
  const running = await section();
  await order(world, { id: HOLIDAY_LOGIN, state: 'closed' });
  vi.spyOn(user.activity.models[FESTIVAL], 'reddotNum', 'get').mockReturnValue(0);
  vi.spyOn(user.activity.models[HOLIDAY_LOGIN], 'reddotNum', 'get').mockReturnValue(1);
  expect([before, running, await section()]).toEqual([FESTIVAL, HOLIDAY_LOGIN, HOLIDAY_LOGIN]);
});

test('the window may be closed at any moment; an entrance without activities opens it empty', async () => {
  const { world } = await login();
  const errors = vi.spyOn(console, 'error');
  await order(world, { id: FESTIVAL, state: 'open', seconds: 3600 });
  for (const frames of [0, 1, 2, 5, 20]) {
    route(OPEN_ACTIVITY, FESTIVAL);
    for (let i = 0; i < frames; i++) await tick();
    closeView('ActivityView');
    await advance(100);
    expect([viewOf('ActivityView'), services.activityView.section]).toEqual([undefined, undefined]);
  }
  await order(world, { id: FESTIVAL, state: 'gone' });
  route(OPEN_ENTRANCE, 121);
  await advance(300);
  const { openActivities, grpContainer, grpEventsTab } = viewOf('ActivityView')!;
  expect([openActivities.length, grpContainer.numChildren, rowsIn(grpEventsTab).length]).toEqual([0, 0, 0]);
  expect(errors).not.toHaveBeenCalled();
});

test('entrances have an order and a look; one may lead into the window of another', async () => {
  await login();
  const row = { name: '', activity: '10008', linke: 0, influence: 0, effect: 0, fight: 0, opens: 0 };
  const rows: Record<number, EntranceRow> = {
    101: { ...row, id: 101, type: 1, sortid: 1, icon: 'a;b' },
    120: { ...row, id: 120, type: 3, sortid: 1, linke: 130, icon: 'a;b;c', influence: LOGIN_REWARDS },
    130: { ...row, id: 130, type: 1, sortid: 0, icon: 'a' },
  };
  vi.spyOn(ActivityConfig, 'getEnreanceDataMsg').mockImplementation((id) => rows[id]);
  vi.spyOn(ActivityConfig, 'getActEntrance').mockImplementation((id) => ({ [LOGIN_REWARDS]: 120, 10021: 101 })[id]);
  const entrances = (canPay: boolean) => {
    user.rechargeAvaiable = canPay;
    return services.activityView.availaActFacade.map(({ id }) => id);
  };
  expect([entrances(false), entrances(true)]).toEqual([[130, 120], [130, 101, 120]]);

  const record = user.activity.models[LOGIN_REWARDS]!.data as { parVer?: number };
  const icons = [undefined, 0, 1, 2].map((parVer) => ((record.parVer = parVer), ActivityConfig.getEnterIcon(120)));
  expect([...icons, ActivityConfig.getEnterIcon(101)]).toEqual(['c', 'b', 'c', 'c', 'a;b']);

  route(OPEN_ENTRANCE, 120);
  while (!viewOf('ActivityView')) await tick();
  await tick();
  expect(viewOf('ActivityView')!.eid).toBe(130);
});

test('a ranking that brings more is told on its own screen, as long as it runs', async () => {
  const { world } = await login();
  const ranking = user.activity.models[10023];
  expect(ranking.line).toBeUndefined();
  await order(world, { id: 10023, state: 'open', seconds: 60 });
  expect(ranking.line).toEqual({ value: expect.any(Number), seconds: expect.closeTo(60, 0) });
  await order(world, { id: 10023, state: 'gone' });
  expect(ranking.line).toBeUndefined();
});

test('every activity has an entrance; a login makes new confs and keeps the looks of entrances', async () => {
  await login();
  const ids = Object.keys(activityRegistry()).map(Number);
  expect(ids.filter((id) => ActivityConfig.getActEntrance(id) === undefined)).toEqual([]);
  const [facade, conf] = [ActivityConfig.facades.get(ENTRANCE), ActivityConfig.activityFacade.get(LOGIN_REWARDS)];
  ActivityConfig.initActivityConfig();
  expect(ActivityConfig.facades.get(ENTRANCE)).toBe(facade);
  expect(ActivityConfig.activityFacade.get(LOGIN_REWARDS)).not.toBe(conf);
});
