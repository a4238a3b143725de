import { expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { Job, legionOf } from '../../../standin/game/legion/legions.ts';
import { warOf } from '../../../standin/game/legion/war/wars.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, type ViewName, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { LegionWarState } from './LegionWarDefine.ts';
import { LegionWarViewModel } from './LegionWarViewModel.ts';

const WAR = 5801;
/** Until one sees the land, and can tap. */
const CLOUDS = 2600;
const VIEWS: ViewName[] = [
  'LegionWarMainView', 'LegionWarCheckView', 'LegionWarTimeView', 'LegionWarPrePareView', 'LegionWarSceneView', 'LegionWarBuildView',
  'LegionActivityView', 'CommonTipView', 'LegionWarScoreView', 'LegionWarRewardMainView',
];

/** A member of a legion whose war is open to them. */
async function play({ job = Job.member, legion = 3, ...parts }: { job?: number; legion?: number; [part: string]: any } = {}) {
  const game = await login({ levels: { passed: 100 }, bag: { 1: '500' }, ...parts });
  await Promise.all(VIEWS.map(loadView));
  const order = async (what: object) => {
    runCommand(game.world, '/legionWar', JSON.stringify(what));
    await advance(400);
  };
  runCommand(game.world, '/legion', JSON.stringify({ do: 'join', legion }));
  if (job !== Job.member) runCommand(game.world, '/legion', JSON.stringify({ do: 'job', job }));
  await advance(400);
  const war = () => warOf(game.world, legionOf(game.world, game.role.id)!);
  return { ...game, order, war, scene: () => App.SceneMgr.getCurrScene(), opened: () => VIEWS.filter((name) => viewOf(name)) };
}

test('members sign up, and only officers declare war and choose the hour', async () => {
  const { world, opened, war, role, order } = await play();
  await order({ phase: 'join' });
  route(WAR);
  await advance(400);
  const main = viewOf('LegionWarMainView')!;
  tap(main.signBtn);
  await advance(400);
  expect([main.signBtn.label, war().signed.includes(role.id), LegionWarViewModel.getInst().isRed]).toEqual(['已报名', true, false]);
  tap(main.changeBtn);
  await advance(100);
  expect(opened()).toEqual(['LegionWarMainView']);
  runCommand(world, '/legion', JSON.stringify({ do: 'job', job: Job.deputy }));
  await advance(400);
  const slots = main.itemGrp.children as any[];
  const target = slots.find(({ data }) => data.lid !== user.legionWar.wl);
  tap(target.effGrp);
  await advance(300);
  tap(viewOf('LegionWarCheckView')!.warBtn);
  await advance(400);
  expect([opened(), war().target]).toEqual([['LegionWarMainView', 'LegionWarTimeView'], target.data.lid]);
  const time = viewOf('LegionWarTimeView')!;
  tap((time.itemGrp.children as any[]).at(-1));
  // what else happens in the legion doesn't change their mind
  runCommand(world, '/legion', JSON.stringify({ do: 'exp', exp: 1 }));
  await advance(100);
  tap(time.btn);
  await advance(400);
  expect([opened(), war().hour, user.legionWar.ah]).toEqual([['LegionWarMainView'], 22, 22]);
});

test('the war begins while its window is open, goes on without the player, and leads them out at its end', async () => {
  const { world, opened, scene, order, war, role } = await play();
  await order({ phase: 'joinEnd' });
  route(WAR);
  await advance(400);
  // whoever is in another window comes out first
  await openView('LegionWarTimeView');
  await order({ phase: 'open', seconds: 1800 });
  await advance(1500);
  expect([scene(), viewOf('LegionWarTimeView') !== undefined]).toEqual([SceneId.IDLE, true]);
  closeView('LegionWarTimeView');
  await advance(2000);
  expect([scene(), opened()]).toEqual([SceneId.LEGIONWAR, ['LegionWarSceneView']]);
  expect(viewOf('LegionWarSceneView')!.playerMap.has(role.id)).toBe(true);
  pass(world, { seconds: 900 });
  await advance(400);
  expect(war().taken).toBeGreaterThan(0);
  expect(user.legionWar.se!.b!.bid).toBe(war().building);
  await order({ phase: 'close' });
  await advance(9000);
  expect(scene()).toBe(SceneId.LEGIONWAR);
  await advance(4000);
  expect([scene(), opened()]).toEqual([SceneId.HOME, ['LegionWarMainView', 'LegionWarPrePareView', 'LegionActivityView']]);
});

test.each<ViewName[][]>([[['LegionWarMainView']], [['LegionWarPrePareView']]])('the report stays when a change of scene had taken off %j', async (left) => {
  const { opened, scene, order } = await play();
  await order({ phase: 'joinEnd' });
  for (const name of left) void openView(name);
  await advance(400);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(1000);
  await order({ phase: 'open', seconds: 1800 });
  route(WAR);
  await advance(CLOUDS);
  await order({ phase: 'close' });
  expect(viewOf('LegionWarPrePareView')?.parent).toBeUndefined();
  await advance(13_000);
  expect([scene(), opened()]).toEqual([SceneId.HOME, ['LegionWarMainView', 'LegionWarPrePareView', 'LegionActivityView']]);
});

test('the report is whole at once, and tells what the player gets when that is known', async () => {
  const { order } = await play();
  await order({ phase: 'close' });
  let reply = () => {};
  vi.spyOn(user.legionWar, 'legionWarLoad').mockReturnValueOnce(new Promise((done) => (reply = done)));
  void openView('LegionWarPrePareView');
  await advance(20);
  const { prepareGrp, resultGrp, rewardGrp, noneTxt } = viewOf('LegionWarPrePareView')!;
  const shown = () => [prepareGrp, resultGrp, rewardGrp, noneTxt].map(({ visible }) => visible);
  expect(shown()).toEqual([false, true, false, false]);
  reply();
  await advance(100);
  expect(shown()).toEqual([false, true, false, true]);
});

test('a window whose code comes after the war has begun leads to the land, and leaves nothing behind', async () => {
  const { opened, scene, order } = await play();
  await order({ phase: 'open', seconds: 1800 });
  void openView('LegionWarMainView');
  await advance(3000);
  expect([scene(), opened()]).toEqual([SceneId.LEGIONWAR, ['LegionWarSceneView']]);
  expect(EventMgr.inst.listeners().filter(({ fn }) => fn === LegionWarViewModel.getInst().legionWarLoad)).toEqual([]);
});

test('a fight is played, and leads back to the land; who falls rises again', async () => {
  const { opened, scene, order, war, role, until } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  await until(user.legionWar.legionWarChallenge(1));
  await advance(500);
  expect([scene(), war().fighters[role.id].tired]).toEqual([SceneId.BATTLE, 1]);
  const land = () => viewOf('LegionWarSceneView');
  expect(land()).toBeUndefined();
  war().fighters[role.id].isDown = true;
  App.SceneMgr.runScene(SceneId.LEGIONWAR);
  await advance(CLOUDS);
  expect([land()!.isDeadImg.visible, opened()]).toEqual([true, ['LegionWarSceneView']]);
  await expect(until(user.legionWar.legionWarChallenge(1))).rejects.toMatchObject({ state: 1391 });
  tap(land()!.rvBtn);
  await advance(400);
  expect([land()!.isDeadImg.visible, user.legionWar.d]).toEqual([false, 0]);
});

test('a victory tells the score that it has brought, twice as much in the treasure house', async () => {
  await play();
  const results = vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: (next: () => void) => next() }) } as never);
  for (const [w, isTreasure] of [[1, false], [1, true], [0, false]] as const) LegionWarViewModel.getInst().playReport({ w } as never, 2, isTreasure);
  expect(results.mock.calls.map(([{ extra }]) => extra?.data)).toEqual(['积分+20', '积分+40', undefined]);
});

test('who opens the window before the phase is known stands on the land as soon as it is', async () => {
  const { order, scene } = await play();
  user.legionWar.state = undefined;
  route(WAR);
  await order({ phase: 'open', seconds: 3000 });
  expect(scene()).toBe(SceneId.LEGIONWAR);
});

test('a hasty finger challenges a defender once', async () => {
  const { order, war, role } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  await openView('LegionWarBuildView');
  await advance(300);
  const [row] = rowsIn(viewOf('LegionWarBuildView')!.itemGrp);
  tap(row.btn);
  tap(row.btn);
  await advance(500);
  expect(war().fighters[role.id].tired).toBe(1);
});

test.each<[string, () => void]>([
  ['left it a moment ago', () => App.SceneMgr.runScene(SceneId.HOME)],
  ['comes from the gunfight', () => services.gunFight.openMainView()],
])('who %s fights on the land, and no window of the last one lies over it', async (_, leave) => {
  const { order, world, war, role } = await play({ player: { level: 30 } });
  const windows = () => (['LegionActivityView', 'CrossServerHallView'] as const).filter((name) => viewOf(name)?.stage);
  runCommand(world, '/gunFight', JSON.stringify({ phase: 'open', seconds: 3000 }));
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  leave();
  if (App.SceneMgr.getCurrScene() === SceneId.GUNFIGHT) await advance(CLOUDS);
  expect(windows()).toEqual([]);
  route(WAR);
  await advance(CLOUDS);
  expect(windows()).toEqual([]);
  await openView('LegionWarBuildView');
  await advance(300);
  tap(rowsIn(viewOf('LegionWarBuildView')!.itemGrp)[0].btn);
  await advance(500);
  expect(war().fighters[role.id].tired).toBe(1);
});

test('members see each other walk, fall and go, and who took part is paid by mail', async () => {
  const { world, order, war, role, until } = await play({ legion: 1 });
  const other = comrade(world, 'qv_berta', { levels: { passed: 100 } }, [5015]);
  runCommand(world, '/legion', JSON.stringify({ player: 'berta', do: 'join', legion: 1 }));
  await order({ phase: 'open', seconds: 3000 });
  expect(other.ask(5002).se.ms[other.role.id]).toMatchObject({ id: other.role.id });
  route(WAR);
  await advance(CLOUDS);
  const { x, y } = war().fighters[role.id];
  await until(user.legionWar.legionWarMove(x + 5, y));
  expect(other.heard.at(-1)).toEqual({ cms: [{ id: role.id, x: x + 5, y }] });
  await until(user.legionWar.legionWarMove(3, 1705));
  expect(other.heard.at(-1)).toEqual({ cms: [{ id: role.id, x: 55, y: 1810 }] });
  // behind the gate there is no room: they stand beside it
  await until(user.legionWar.legionWarMove(600, 1740));
  expect(other.heard.at(-1)).toEqual({ cms: [{ id: role.id, x: 532, y: 1810 }] });
  await expect(until(user.legionWar.legionWarMove(600, 300))).rejects.toMatchObject({ state: 1001 });
  other.ask(5006, { x: 700, y: 2600 });
  await advance(300);
  expect(user.legionWar.se!.ms![other.role.id]).toMatchObject({ x: 700, y: 2600 });
  other.ask(5013);
  await advance(300);
  expect(viewOf('LegionWarSceneView')!.playerMap.has(other.role.id)).toBe(false);
  expect(() => other.ask(5008, { diff: 1 })).toThrow('refused with 1001');

  war().fighters[role.id].score = 5000;
  await order({ phase: 'close' });
  const [base, rank] = role.parts.mail.list.slice(-2);
  expect([base.t, rank.att[0]]).toEqual(['军团战基础奖励', { k: 23, v: Math.floor(300 * (1 + war().bonus) + 1e-9) }]);
  // who took no part is promised nothing
  expect([other.ask(5002).lgr, other.role.parts.mail?.list?.some(({ t }: { t: string }) => t === base.t) ?? false]).toEqual([0, false]);
  const { flags } = legionOf(world, role.id)!;
  expect([flags[105], flags[206]]).toEqual([-1, undefined]);
  await order({ phase: 'open', seconds: 3000 });
  await order({ phase: 'close' });
  expect([flags[206], flags[307]]).toEqual([-1, undefined]);
});

test('whoever loses their legion on the land stands in the base, and the next one shows nothing of the last', async () => {
  const { world, scene, opened, order } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const said = () => tips.mock.calls.map(([text]) => text);
  runCommand(world, '/legion', JSON.stringify({ do: 'kick' }));
  await advance(3000);
  // and reads why when they are there
  expect(said()).toEqual(['你已被移出军团']);
  expect([scene(), opened(), user.legionWar.state]).toEqual([SceneId.HOME, [], LegionWarState.NOTCONNECT]);
  runCommand(world, '/legion', JSON.stringify({ do: 'join', legion: 5 }));
  await order({ phase: 'join' });
  route(WAR);
  await advance(400);
  expect([user.legionWar.su, user.legionWar.dn, Object.keys(user.legionWar.se!.ms!)]).toEqual([0, 0, []]);
});

test('a lost line leaves players where they stood; after a long one they stand in the camp', async () => {
  const { world, order, war, role, until } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  const camp = { ...war().fighters[role.id] };
  await until(user.legionWar.legionWarMove(700, 2400));
  await advance(6000);
  const figure = () => viewOf('LegionWarSceneView')!.playerMap.get(role.id)!;
  const away = async (ms: number) => {
    const { clock } = world;
    world.goAway();
    await advance(500);
    world.clock = () => clock() + ms;
    world.comeBack();
    for (let i = 0; i < 100 && !world.playing().length; i++) await advance(100);
    await advance(1500);
    return { x: figure().x, y: figure().y };
  };
  expect(await away(3000)).toEqual({ x: 700, y: 2400 });
  expect(await away(40_000)).toEqual({ x: camp.x, y: camp.y });
});

test('on the land of the next war nothing is told of the last one, whose result calls until it was looked at', async () => {
  const { world, order, scene, war } = await play();
  const said = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await order({ phase: 'open', seconds: 3000 });
  war().building = 2;
  route(WAR);
  await advance(CLOUDS);
  App.SceneMgr.runScene(SceneId.HOME);
  await order({ phase: 'close' });
  const { isRed } = LegionWarViewModel.getInst();
  route(WAR);
  await advance(400);
  expect([isRed, LegionWarViewModel.getInst().isRed]).toEqual([true, false]);
  await order({ phase: 'join' });
  await order({ phase: 'joinEnd' });
  said.mockClear();
  world.faults.late = 300;
  await order({ phase: 'open', seconds: 3000 });
  await advance(1000);
  expect([scene(), user.legionWar.se!.b!.bid, said.mock.calls.flat()]).toEqual([SceneId.LEGIONWAR, 1, []]);
  // after a night without a line there is no war any more
  user.legionWar.updateStateData({ st: LegionWarState.JOIN });
  await advance(400);
  expect(scene()).toBe(SceneId.HOME);
});

test('a building is told of once, and the next war begins without a look back', async () => {
  await play();
  const war = user.legionWar;
  const fallen: number[] = [];
  EventMgr.inst.on(GameEvent.LEGIONWAR_DESTORY_BUILD, ({ data }: { data: { id: number } }) => fallen.push(data.id), fallen);
  const build = (bid: number, hp = 5) => war.updateSceneData({ b: { bid, hp, dcn: {}, dtn: {} } });
  war.updateStateData({ st: LegionWarState.OPEN });
  war.updateData({ se: { b: { bid: 2, hp: 5, dcn: {}, dtn: {} }, ms: {} } });
  build(3);
  build(3);
  build(4);
  build(4, 0);
  build(4, 0);
  expect(fallen).toEqual([2, 3, 4]);
  war.updateStateData({ st: LegionWarState.CLOSE });
  war.updateStateData({ st: LegionWarState.OPEN });
  build(1);
  expect(fallen).toEqual([2, 3, 4]);
});

test('what officers decide while the line is lost shows when it is back', async () => {
  const { world, order, war } = await play();
  await order({ phase: 'join' });
  route(WAR);
  await advance(400);
  const { lid, n } = user.legionWar.pl!.find((one) => one.lid !== user.legionWar.wl)!;
  world.goAway();
  war().target = lid;
  world.comeBack();
  await advance(5000);
  expect(viewOf('LegionWarMainView')!.legionNameTxt.text).toContain(n);
});

test('who comes back after a day hears of the next war', async () => {
  const { world, order } = await play();
  await order({ phase: 'join' });
  const { wd } = user.legionWar;
  pass(world, { days: 1, hours: 5 });
  await advance(400);
  expect(user.legionWar.wd).toBe((wd! % 7) + 1);
});

test('when the war is over, nobody is asked to rise or to fight on', async () => {
  const { order, until } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  const { rvBtn, isDeadImg, buildMap } = viewOf('LegionWarSceneView')!;
  const defenders = async (left: number) => {
    user.legionWar.updateSceneData({ b: { bid: 1, hp: 9, dcn: { 1: left }, dtn: { 1: 5 } } });
    await advance(300);
  };
  await defenders(4);
  user.legionWar.d = 1;
  await until(openView('LegionWarBuildView'));
  await advance(300);
  const isAsked = () => [rvBtn.visible, [...buildMap.values()].some(({ effectGrp }) => effectGrp.visible), viewOf('LegionWarBuildView') !== undefined];
  expect(isAsked()).toEqual([true, false, true]);
  const said = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  services.legionWar.legionWarMove(600, 1740);
  expect(said).toHaveBeenLastCalledWith(i18n(2934));
  await order({ phase: 'close' });
  await advance(1000);
  await defenders(0);
  expect([isDeadImg.visible, ...isAsked()]).toEqual([true, false, false, false]);
  services.legionWar.legionWarDestroyBuild();
  expect(said).toHaveBeenLastCalledWith(i18n(2539));
});

test('whoever stands on the land reads once why they leave it', async () => {
  const { order } = await play();
  await order({ phase: 'open', seconds: 3000 });
  route(WAR);
  await advance(CLOUDS);
  const said = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await order({ phase: 'close' });
  await advance(3000);
  const lines = said.mock.calls.map(([line]) => String(line)).filter((line) => /已结束|离开战场/.test(line));
  expect([lines.length > 2, lines.findLastIndex((line) => line.includes('已结束'))]).toEqual([true, 0]);
});

test('the last blow fells the building that was struck, and a running event is told of on arrival', async () => {
  const { order, war } = await play();
  await order({ phase: 'open' });
  await order({ event: 1 });
  route(WAR);
  await advance(CLOUDS);
  expect(LegionWarViewModel.getInst().curEventId).toBe(1);
  Object.assign(war(), { left: {}, hp: 1 });
  const struck: number[] = [];
  EventMgr.inst.on(GameEvent.LEGIONWAR_DESTORY_BUILD, ({ data }: { data: { id: number } }) => struck.push(data.id), struck);
  await Promise.all([user.legionWar.legionWarDestroyBuild(), advance(400)]);
  expect([user.legionWar.se!.b!.bid, new Set(struck)]).toEqual([2, new Set([1])]);
});

test('changes of the land keep what they don\'t tell, and times go on', async () => {
  await play();
  const war = user.legionWar;
  war.updateData({ se: { ms: { 7: { id: 7, n: '甲', x: 1, y: 2 } }, es: { 3: { n: '乙' } } } });
  war.updateSceneData({ cms: [{ id: 7, x: 9, y: 9 }, { id: 8, n: '丙', x: 0, y: 0 }], rme: 3 });
  expect(war.se!.ms![7]).toMatchObject({ n: '甲', x: 9 });
  expect([Object.keys(war.se!.ms!), Object.keys(war.se!.es!)]).toEqual([['7', '8'], []]);
  war.updateStateData({ cd: 5 });
  war.updateEvent({ eid: 1, hp: 3, cd: 20 });
  war.updateEvent({ eid: 1, hp: 0, cd: 0 });
  war.update(6);
  expect([war.stateCd, war.eventCd, LegionWarViewModel.getInst().eventState]).toEqual([-1, 14, 2]);
});

test('rewards, prices and weakness follow the tables exactly', async () => {
  await play();
  const view = LegionWarViewModel.getInst();
  const war = user.legionWar;
  Object.assign(war, { lgr: 1.5, br: 0.2, ar: 9 });
  expect([view.baseRewardValue, view.reviveCost.v, view.getFatigueValue(3), view.getFatigueValue(99)]).toEqual([180, 50, 0.07, 0]);
  Object.assign(war, { wd: 7, ah: 20 });
  expect(view.entranceDesc.map(({ text }) => text).join('')).toBe('开战时间 周日20:00');
});

test('bad lines leave the war as it was', async () => {
  const { world, order } = await play();
  await order({ phase: 'join' });
  await drill(world, 5002, () => user.legionWar.legionWarLoad());
  expect(user.legionWar.pl!.length).toBe(5);
});

