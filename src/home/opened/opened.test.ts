import { expect, test, vi } from 'vitest';
import { openSystems } from '../../../standin/game/systems.ts';
import { login } from '../../../standin/login.ts';
import { table } from '../../../standin/tables.ts';
import { ExpeditionMode } from '../../campaign/expedition/ExpeditionConfig.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, spend, tap, tick, until } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';

const MEDAL = 8;
const ARMS = 7;
const AUTO_FIRE = 6;
const MASTERY = 57;
const IDLE_AWARDS = 101;
const INCOME = 34;
const MINE_WAR = 88;
const LEGION_DUNGEON = 20;
const FORBIDDEN_AREA = 42;
const HARD_EXPEDITION = 51;
const HERO_ARMS = 65;
const LEGION_WAR = 87;

async function opened() {
  while (!viewOf('OpenPopView')) await tick();
  return viewOf('OpenPopView')!;
}

/** Systems have just opened to who has passed so many levels; no further level opens more. */
async function opening(systems: number[], passed = 0) {
  const { role } = await login({ levels: { passed } });
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  openSystems(role, systems);
  await opened();
  return role;
}

test('newly opened systems are presented one by one, when nothing else is in the way', async () => {
  const { role } = await login();
  // no further level opens more
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  await openView('CommonTipView', { tipStr: '' });
  await advance(100);
  openSystems(role, [MASTERY, MEDAL]);
  await advance(600);
  const view = await opened();
  await advance(100);
  expect(view.visible).toBe(false);
  // what comes meanwhile doesn't show it before its time
  openSystems(role, [ARMS]);
  await advance(600);
  expect([view.visible, [...user.open.ap]]).toEqual([false, [MASTERY, MEDAL, ARMS]]);

  closeView('CommonTipView');
  pauseBegins();
  await advance(1100);
  expect([view.visible, view.grpShow.visible, view.count]).toEqual([true, true, 5]);
  // these were on their way to something else: it isn't all there yet
  for (let taps = 0; taps < 2; taps++) {
    tap(view.imgBg.toStage(view.imgBg.width / 2, view.imgBg.height / 2));
    await advance(500);
  }
  expect([...user.open.ap]).toEqual([MASTERY, MEDAL, ARMS]);
  tap(view.imgBg);
  await advance(100);
  tap(view.imgBg);
  // the game below takes taps while it flies
  expect([view.imgBg.visible, view.grpShow.visible, [...user.open.ap]]).toEqual([false, false, [MEDAL, ARMS]]);
  await advance(500);
  // time takes the second one away
  expect([view.imgBg.visible, view.count]).toEqual([true, 5]);
  await advance(5700);
  expect([...user.open.ap]).toEqual([ARMS]);
  // never three in a row
  expect(viewOf('OpenPopView')).toBeUndefined();
  await advance(29_000);
  expect(viewOf('OpenPopView')).toBeUndefined();
  pauseBegins();
  await advance(2000);
  expect(viewOf('OpenPopView')!.visible).toBe(true);
  await advance(5700);
  expect([viewOf('OpenPopView'), [...user.open.ap]]).toEqual([undefined, []]);
});

test('who opens a window while a system flies home meets the next one after it', async () => {
  await opening([MASTERY, MEDAL]);
  await loadView('HeroMainView');
  pauseBegins();
  await advance(1600);
  tap(viewOf('OpenPopView')!.imgBg);
  await advance(100);
  tap(viewOf('BottomNavigateView')!.btnRosters);
  await advance(1000);
  const isAway = viewOf('HeroMainView') !== undefined && !viewOf('OpenPopView')?.visible;
  closeView('HeroMainView');
  pauseBegins();
  await advance(2000);
  expect([isAway, viewOf('OpenPopView')?.visible, [...user.open.ap]]).toEqual([true, true, [MEDAL]]);
});

test.each([['IdleAwardsView'], ['BagView']] as const)('news that %s covers, as it was on its way, is told when that has closed', async (name) => {
  await opening([MEDAL], 4);
  await loadView(name);
  pauseBegins();
  await advance(1500);
  const isThere = viewOf('OpenPopView')!.visible;
  await openView(name);
  await advance(9000);
  const isAway = !viewOf('OpenPopView')?.visible;
  closeView(name);
  await advance(4000);
  expect([isThere, isAway, viewOf('OpenPopView')?.visible, [...user.open.ap]]).toEqual([true, true, true, [MEDAL]]);
});

test('what opens soon after a full row is told a while after it', async () => {
  const role = await opening([MASTERY, MEDAL]);
  pauseBegins();
  await advance(12_500);
  expect([viewOf('OpenPopView'), [...user.open.ap]]).toEqual([undefined, []]);
  openSystems(role, [ARMS]);
  await advance(10_000);
  expect([viewOf('OpenPopView'), [...user.open.ap]]).toEqual([undefined, [ARMS]]);
  await advance(50_000);
  pauseBegins();
  await advance(1100);
  expect(viewOf('OpenPopView')?.visible).toBe(true);
});

test('what opened at another time has a moment of its own, and what stands on the battlefield needs none', async () => {
  const { role } = await login();
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  await openView('CommonTipView', { tipStr: '' });
  for (const system of [ARMS, AUTO_FIRE, MEDAL]) {
    openSystems(role, [system]);
    await advance(600);
  }
  const view = await opened();
  closeView('CommonTipView');
  pauseBegins();
  await advance(1100);
  // the tap comes between two frames
  spend(5);
  tap(view.imgBg);
  await advance(25_000);
  expect([viewOf('OpenPopView'), [...user.open.ap]]).toEqual([undefined, [MEDAL]]);
  await advance(29_000);
  pauseBegins();
  await advance(2000);
  expect(viewOf('OpenPopView')?.visible).toBe(true);
});

test('nothing disturbs an urgent tutorial', async () => {
  const { role } = await login();
  vi.spyOn(services.guideConfig, 'getGuideData').mockReturnValue({ priority: 1 } as never);
  openSystems(role, [MEDAL]);
  await opened();
  // it begins while the news waits
  services.open.updateShowByGuide({ team: 1 });
  pauseBegins();
  await advance(2000);
  openSystems(role, [ARMS]);
  await advance(2000);
  expect([viewOf('OpenPopView'), [...user.open.ap]]).toEqual([undefined, [MEDAL, ARMS]]);
  services.open.updateShowByGuide();
  pauseBegins();
  // the tap that ended it may bring a window of its own
  await advance(100);
  expect(viewOf('OpenPopView')?.visible).toBe(false);
  await advance(1000);
  expect(viewOf('OpenPopView')?.visible).toBe(true);
  vi.restoreAllMocks();
});

test('news that waits outlasts the windows that open meanwhile', async () => {
  await opening([ARMS, MEDAL], 4);
  await openView('BagView');
  await advance(1500);
  expect(viewOf('OpenPopView')?.visible).toBe(false);
  closeView('BagView');
  await advance(1000);
  pauseBegins();
  await advance(1100);
  expect(viewOf('OpenPopView')?.visible).toBe(true);
});

test('what the player has found by themselves is no news', async () => {
  const told = Object.values(table('open_system')).flatMap(({ id, sysanimation }) => (sysanimation === 1 ? id : []));
  const placeOf = (system: number) => Object.values(table('open_linksystem')).find(({ system_id }) => system_id === system)?.id;
  await opening(told, 100);
  for (const system of told) {
    const place = placeOf(system);
    if (place) route(place);
    await advance(300);
    App.ViewMgr.closeAll();
  }
  // these let in only who has a legion, or lie behind a tab
  expect([...user.open.ap]).toEqual([LEGION_DUNGEON, HARD_EXPEDITION, LEGION_WAR]);
});

test('who is turned away has not found it: that is still news', async () => {
  await opening([LEGION_DUNGEON, FORBIDDEN_AREA], 58);
  expect(services.legionDungeon.openLegionDungeon()).toBe(false);
  // it rests
  user.forbidArea.nextOpenRemaT = 100;
  route(4501);
  await advance(100);
  expect([...user.open.ap]).toEqual([LEGION_DUNGEON, FORBIDDEN_AREA]);
});

test('what is found behind a tab is no news either', async () => {
  await opening([HARD_EXPEDITION, HERO_ARMS], 44);
  await until(openView('ExpeditionMainView', ExpeditionMode.normal));
  await advance(100);
  expect([...user.open.ap]).toEqual([HARD_EXPEDITION, HERO_ARMS]);
  tap(viewOf('ExpeditionMainView')!.tabPrefab.grpBtn.children[1]);
  await until(openView('HeroArmsMainUpView'));
  await advance(100);
  expect([...user.open.ap]).toEqual([]);
});

test('whatever has opened is told, also in the base and some levels later', async () => {
  await opening([ARMS, MINE_WAR], 54);
  vi.spyOn(App.SceneMgr, 'getCurrScene').mockReturnValue(SceneId.HOME);
  await advance(1500);
  expect([viewOf('OpenPopView')!.labName.text, [...user.open.ap]]).toEqual(['军械', [ARMS, MINE_WAR]]);
});

test('a visit takes the mark off a daily system alone', async () => {
  await login({ systems: { sr: { [INCOME]: 1 } }, levels: { passed: 3 } });
  const visit = async (daily: number) => {
    TableReader.row('open_system', INCOME)!.daily = daily;
    route(IDLE_AWARDS);
    await advance(100);
    return services.open.getRedBySystemId(INCOME);
  };
  expect([await visit(0), await visit(1)]).toEqual([true, false]);
});
