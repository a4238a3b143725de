import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { powerFor } from '../../../standin/game/campaign/waves.ts';
import { legionOf } from '../../../standin/game/legion/legions.ts';
import { mineFields } from '../../../standin/game/pvp/mines/requests.ts';
import { personOf } from '../../../standin/game/people.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { goesToFight, returnsFromFight } from '../../core/wayBack.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { advance, lift, move, press, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { isAwaited } from '../../framework/behaviors/Wait.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { MineWarMineRecord } from './MineWarRecords.ts';

const HOUR = 3600;
const own = () => user.localMinewar;
const rules = () => services.localMineWar;

async function play(past: Record<string, object> = {}) {
  const session = await login({ levels: { passed: 100 }, bag: { 1: '2000', 11: '2', 12: '4' }, ...past });
  await session.until(Promise.all([user.minewar.loadData(), own().loadData()]));
  const { world, id } = session.role;
  const field = mineFields.own;
  /** Somebody invented holds it, without protection. */
  const held = Object.keys(field.mines(world)).map(Number).find((mine) => field.mines(world)[mine].safe <= world.now())!;
  const free = [21, 22, 23].filter((mine) => mine !== held);
  for (const mine of free) field.leave(world, mine, world.now());
  const see = (mine: number) => session.until(own().openMineInfoReq(field.row(mine).minearea));
  const take = async (mine: number) => {
    await see(mine);
    await session.until(own().occupyMineReq(mine, field.row(mine).minearea));
    await advance(50);
  };
  return { ...session, world, field, held, free, see, take, holderOf: (mine: number) => field.mines(world)[mine]?.holder, isMine: (mine: number) => field.mines(world)[mine]?.holder === id };
}

const record = (of: Partial<MineWarMineRecord>): MineWarMineRecord =>
  ({ aid: 7, n: '别人', s: '1', h: 1, lid: 0, ucd: 60, pcd: 0, ...of });

test('who looks at the mines hears that one is theirs now, and that it has been taken', async () => {
  const { world, free, take } = await play();
  const tell = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  await take(free[0]);
  await openView('LocalMineWarView');
  runCommand(world, '/mineWar', '{"do":"lose"}');
  await advance(200);
  expect([own().ucd, tell.mock.calls]).toEqual([0, [[i18n(7904)], [i18n(7906)]]]);
  tell.mockRestore();
});

test('a mine yields while it is held, also while the player is away, and fills the store', async () => {
  const { world, until, free, take, role, isMine } = await play();
  await take(free[0]);
  expect([isMine(free[0]), own().ucd, own().freeMineNum, rules().isExist]).toEqual([true, 4 * HOUR, 1, true]);
  expect(rules().utils.getMineWarState(free[0])).toBe(7);
  // nobody fights for it meanwhile
  await until(own().useFreeSignReq(4));
  runCommand(world, '/mineWar', `{"seconds":${HOUR}}`);
  pass(world, { hours: 5 });
  await advance(1500);
  expect([rules().isExist, rules().Red]).toEqual([false, true]);
  const output = rules().utils.getMineReward(own().config.getMinewarById(free[0])!.mineid, user.levels.chapter.id)!.split(';').map((pair) => pair.split(':').map(Number));
  for (const [k, v] of output) expect(Number(own().package.find((one) => one.k === k)!.v)).toBeCloseTo(v * HOUR, -1);
  const before = Number(role.parts.bag[2] ?? 0);
  await until(rules().getPackgeReq()!);
  expect([own().package, Number(role.parts.bag[2]) - before > 0]).toEqual([[], true]);
  expect(rules().getPackgeReq()).toBe(undefined);
  await until(own().openMineRecordReq());
  expect(own().mRecord[0]).toMatchObject({ win: 0 });
});

test('the mines of a legion are marked as those of friends as soon as one belongs to it', async () => {
  const { world, role, field } = await play();
  const { mine, legion } = Object.entries(field.mines(world))
    .map(([id, { holder }]) => ({ mine: field.row(Number(id)), legion: legionOf(world, holder)?.id })).find((one) => one.legion)!;
  const mark = () => own().mineAreaMap.get(mine.minearea)!.get(mine.site);
  expect(mark()).toBe(1);
  runCommand(world, '/legion', JSON.stringify({ player: 'anna', do: 'join', legion }));
  await advance(100);
  expect([legionOf(world, role.id)?.id, mark()]).toEqual([legion, 0]);
});

test('the lowest mines are held by players whom newcomers can beat, richer ones by stronger players', async () => {
  const { world } = await play();
  for (const field of Object.values(mineFields)) {
    const powers = (level: number) => Object.entries(field.mines(world))
      .filter(([id]) => field.kindOf(Number(id)).level === level).map(([, { holder }]) => personOf(world, holder)!.power).toSorted((a, b) => a - b);
    const middles = [1, 2, 3, 4, 5].map((level) => powers(level)[Math.floor(powers(level).length / 2)]);
    expect(middles).toEqual(middles.toSorted((a, b) => a - b));
    expect(middles[0]).toBeLessThan(powerFor(TableReader.row('open_system', field.war.system)!.paper));
  }
});

test('who comes second to a mine learns it, sees how things stand, and has paid nothing', async () => {
  const { field, world, until, free, see, holderOf } = await play();
  const [mine] = free;
  await see(mine);
  field.take(world, mine, 900_005, world.now());
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const refused = (request: unknown) => expect(until(request as Promise<unknown>)).rejects.toHaveProperty('state');
  await refused(rules().occupyMineReq(mine, field.row(mine).minearea));
  expect(tips).toHaveBeenCalledWith(expect.stringContaining('已经变化'));
  expect([holderOf(mine), own().freeMineNum, own().mineInfo.get(mine)?.aid]).toEqual([900_005, 0, 900_005]);
  // the same for a fight, and for a look at somebody who has gone
  field.take(world, mine, 900_006, world.now());
  await refused(own().changeMineReq(mine, 900_005, field.row(mine).minearea));
  expect([own().freeMineNum, own().mineInfo.get(mine)?.aid]).toEqual([0, 900_006]);
  await refused(own().openHeroLineUpRes(6, '900005', 1));
});

test('a victory takes the mine, and the fight can be seen again', async () => {
  const { role, until, held, see, holderOf, isMine, field } = await play();
  for (const hero of role.parts.heroes.list) Object.assign(hero, { lv: 200, star: 12 });
  const before = holderOf(held);
  await see(held);
  await until(rules().occupyMineReq(held, field.row(held).minearea) as Promise<void>);
  expect(isMine(held)).toBe(true);
  await until(own().openMineRecordReq());
  const [fight] = own().aRecord;
  expect([fight.win, fight.uid?.includes(String(before))]).toEqual([1, true]);
  const { fr } = await until(socket.fetch(3057, { uid: fight.uid! }));
  expect([fr!.w, fr!.aa.n]).toEqual([1, user.userInfo.name]);
});

test('while the player is away others fight for their mine; signs keep them off', async () => {
  const { world, until, free, take, role } = await play();
  await take(free[0]);
  await until(own().useFreeSignReq(4));
  expect([own().pcd, rules().utils.getMineWarState(free[0]), role.parts.bag[12]]).toEqual([2 * HOUR, 8, '0']);
  runCommand(world, '/mineWar', '{"do":"attack"}');
  await until(own().openMineRecordReq());
  const [fight] = own().mRecord;
  expect(Math.abs(fight.win)).toBe(1);
  // a look at it leads back to where it stands
  await until(openView('LocalMineWarRecordView', 1));
  await advance(400);
  const replays = () => rowsIn<any>(viewOf('LocalMineWarRecordView')!.grpaCont).map(({ btnReplay }) => btnReplay);
  tap(replays()[0]);
  await advance(1500);
  services.reportPlayer.forcedEnd();
  await advance(1500);
  expect([viewOf('LocalMineWarRecordView')!.prefab.currentIndex, replays().length]).toEqual([1, own().mRecord.length]);
});

test('a holder\'s legion, protection and time make the state of their mine', async () => {
  await play();
  const { userId: aid, name: n } = user.userInfo;
  const stateOf = (of: Partial<MineWarMineRecord>) => {
    own().updateMineVo({ 1: record(of) });
    return rules().utils.getMineWarState(1);
  };
  expect([{ aid, n }, { aid, n, pcd: 1 }, {}, { pcd: 1 }, { lid: 4 }, { lid: 4, pcd: 1 }, { ucd: 0 }].map(stateOf)).toEqual([7, 8, 9, 10, 5, 6, 0]);
  user.legion.lvo = { lid: 4 } as never;
  expect([{ aid, n, lid: 4 }, { aid, n, lid: 4, pcd: 1 }, { lid: 4 }, { lid: 4, pcd: 1 }, { lid: 5 }].map(stateOf)).toEqual([1, 2, 3, 4, 5]);
});

test('a push of another area only changes marks; each war stands for itself', async () => {
  await play();
  const store = own();
  store.mineWarPush({ body: { a: 1, mf: { 3: record({}) }, ucd: 50 } });
  store.mineWarPush({ body: { a: 9, mf: {}, ucd: 0, ap: { 9: { 2: 0, 3: 1 } } } });
  expect([store.mineInfo.size, store.ucd, rules().utils.getAreaState(9, 2), rules().utils.getAreaState(9, 3), rules().utils.getAreaState(1, 1)]).toEqual([1, 50, 1, 2, 0]);
  expect([user.minewar.ucd, services.mineWar.isExist]).toEqual([0, false]);
  store.mineWarPush({ body: { s: 0 } });
  expect([store.state, store.isLoaded, rules().touchEnabled, user.minewar.state]).toEqual([false, true, false, true]);
});

test('further purchases cost their own step each, and the last ones nothing that has no price', async () => {
  const { until, role } = await play();
  const { utils } = rules();
  expect([utils.getMiningMoney(2, 1), utils.getMiningMoney(3, 4), utils.getPercent(4), utils.getPercent(1)]).toEqual([130, 120, 20, 0]);
  const floated = floatedAwards();
  await until(own().shopMiningReq(3));
  expect([own().buyMine, role.parts.bag[11], role.parts.bag[1]]).toEqual([3, '5', '1820']);
  await expect(until(own().shopMiningReq(3))).rejects.toMatchObject({ state: 1101 });
  // the shop has closed by then: who has paid reads what they have got
  expect(floated.mock.calls).toEqual([[[{ k: 11, v: 3 }]]]);
});

test('before players go for a mine they read how strong its holder is, how long it is protected, and that tries are free', async () => {
  const { until } = await play();
  await until(rules().openMineWarView());
  await advance(500);
  const [{ id, site, mineid }] = own().config.getMineDataByindex(own().mineArea!);
  own().updateMineVo({ [id]: record({ s: '31427', pcd: 60 }) });
  await advance(100);
  const map = viewOf('LocalMineWarView')!;
  const tile = map.mineWarItemList.get(site)!;
  expect([map.lbFree.text, tile.lbPower.text, tile.grpEffect.visible]).toEqual(['免费次数 2', '战力 31.4K', true]);
  await until(openView('LocalMineWarOccupyView', { id, mineId: mineid }));
  await advance(300);
  const mine = viewOf('LocalMineWarOccupyView')!;
  expect([mine.grpSafe.visible, mine.lbSafe.text]).toEqual([true, expect.stringMatching(/^保护中　00:0[01]:\d\d$/)]);
  own().updateMineVo({ [id]: record({ s: '31427' }) });
  await advance(100);
  expect([mine.grpSafe.visible, tile.grpEffect.visible]).toEqual([false, false]);
});

test('the map shows an area\'s mines; a tap tells about the one that was tapped last', async () => {
  const { until, free, take, field, world } = await play();
  await take(free[0]);
  await loadView('LocalMineWarView');
  await loadView('LocalMineWarOccupyView');
  await until(rules().openMineWarView());
  await until(rules().backMySiteReq());
  await advance(500);
  const view = viewOf('LocalMineWarView')!;
  const tile = view.mineWarItemList.get(field.row(free[0]).site)!;
  expect([tile.lbheroName.text, tile.grpProgressBar.visible, view.btnMysite.visible]).toEqual(['我的矿点', true, true]);
  // its clock ticks once a second: the button beside it takes taps all the time
  const asksForMore = vi.fn();
  tile.btnAdd.getComponent(Click)!.trigger = asksForMore;
  const more = tile.btnAdd.toStage(24, 24);
  for (let taps = 0; taps < 4; taps++) {
    tap(more);
    await advance(750);
  }
  expect(asksForMore).toHaveBeenCalledTimes(4);
  // the ground leads nowhere, also not out
  tap({ x: 360, y: 960 });
  await advance(400);
  expect(viewOf('LocalMineWarView')).toBe(view);
  world.faults.late = 1000;
  const other = [...view.mineWarItemList.values()].find(({ data }) => data && data.id !== free[0] && own().mineInfo.has(data.id))!;
  for (const { grpMine } of [other, tile]) {
    tap(grpMine);
    await advance(500);
  }
  world.faults.late = 0;
  await advance(1500);
  const mine = viewOf('LocalMineWarOccupyView')!;
  expect([mine.btnFinish.visible, mine.btnChange.visible, mine.lbOccupant.text]).toEqual([true, false, user.userInfo.name]);
  tap(mine.btnFinish);
  await advance(500);
  expect(rules().isExist).toBe(true);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(500);
  expect([rules().isExist, viewOf('LocalMineWarOccupyView')]).toEqual([false, undefined]);
  await until(openView('LocalMineWarRecordView'));
  await advance(300);
  expect(rowsIn(viewOf('LocalMineWarRecordView')!.grpaCont)).toHaveLength(0);
});

test('who has come to the mines past the hall finds none below them after a fight', async () => {
  const { until } = await play();
  await Promise.all((['DungeonsHallMainView', 'LocalMineWarView'] as const).map(loadView));
  await until(openView('LocalMineWarView'));
  await advance(500);
  goesToFight();
  App.ViewMgr.closeAll();
  await advance(500);
  returnsFromFight();
  await until(rules().comeBack(3));
  await advance(500);
  expect([viewOf('DungeonsHallMainView'), viewOf('LocalMineWarView')?.stage]).toEqual([undefined, expect.anything()]);
});

test('from the shop the player comes back to the mines as they were, and from there to the hall alone', async () => {
  const { until } = await play();
  await Promise.all((['DungeonsHallMainView', 'LocalMineWarView', 'ShopMainView'] as const).map((name) => until(loadView(name))));
  await until(rules().comeBack(3));
  const at = async (button: DisplayObject) => {
    await advance(1500);
    tap(button);
  };
  await at(viewOf('LocalMineWarView')!.btnShop);
  await advance(500);
  await at(viewOf('ShopMainView')!.panel.btnBack);
  await advance(500);
  expect(own().mineArea).toBe(3);
  await at(viewOf('LocalMineWarView')!.commonPop.btnBack);
  await at(viewOf('DungeonsHallMainView')!.frame.btnBack);
  await advance(500);
  expect([viewOf('DungeonsHallMainView'), viewOf('LocalMineWarView')]).toEqual([undefined, undefined]);
});

test('from a fight the player comes back to its area, over the hall; a finger that only passes over mines asks for none', async () => {
  const { until } = await play();
  await Promise.all((['DungeonsHallMainView', 'LocalMineWarView'] as const).map(loadView));
  await until(rules().comeBack(3));
  await advance(500);
  const view = viewOf('LocalMineWarView')!;
  expect([viewOf('DungeonsHallMainView')?.stage, view.stage, own().mineArea]).toEqual([expect.anything(), expect.anything(), 3]);
  const looks = vi.spyOn(rules(), 'getHeroLineUpReq').mockResolvedValue();
  const [one, other] = [1, 5].map((site) => view.mineWarItemList.get(site)!);
  press(view.lbTip);
  move(one.grpMine);
  lift();
  expect(looks).not.toHaveBeenCalled();
  await advance(500);
  press(one.grpMine);
  move(other.grpMine);
  lift();
  expect(looks.mock.calls.map(([id]) => id)).toEqual([one.data!.id]);
});

test('a mine that was tapped shows that it waits, asks once, and tells nothing over another area', async () => {
  const { until, world, held, field } = await play();
  await Promise.all((['DungeonsHallMainView', 'LocalMineWarView', 'LocalMineWarOccupyView'] as const).map(loadView));
  await until(rules().comeBack(field.row(held).minearea));
  await advance(500);
  const mine = [...viewOf('LocalMineWarView')!.mineWarItemList.values()].find(({ data }) => data?.id === held)!;
  world.faults.late = 2000;
  const asked = vi.spyOn(own(), 'openHeroLineUpRes');
  tap(mine.grpMine);
  await advance(200);
  tap(mine.grpMine);
  await advance(800);
  expect([asked.mock.calls.length, isAwaited(mine.grpMine), viewOf('LocalMineWarOccupyView')]).toEqual([1, true, undefined]);
  await advance(2500);
  expect([asked.mock.calls.length, isAwaited(mine.grpMine), viewOf('LocalMineWarOccupyView')?.stage]).toEqual([1, false, expect.anything()]);
  // who goes on to another area isn't shown what was in the last one
  closeView('LocalMineWarOccupyView');
  await advance(1500);
  tap(mine.grpMine);
  await advance(900);
  tap(rowsIn(viewOf('LocalMineWarView')!.grpBtnlist)[field.row(held).minearea % 2 ? 1 : 0]);
  await advance(5000);
  expect([asked.mock.calls.length, viewOf('LocalMineWarOccupyView') === undefined]).toEqual([2, true]);
});

test('until the area is there that players have turned to last, no mine of another one takes their tap', async () => {
  const { until, world } = await play();
  await Promise.all((['LocalMineWarView', 'LocalMineWarOccupyView'] as const).map(loadView));
  await until(rules().openMineWarView());
  await advance(1500);
  const view = viewOf('LocalMineWarView')!;
  const looks = vi.spyOn(rules(), 'getHeroLineUpReq');
  const tapMine = () => tap(view.mineWarItemList.get(3)!.grpMine);
  world.faults.late = 2000;
  for (const place of [1, 2]) {
    tap(rowsIn(view.grpBtnlist)[place]);
    await advance(1200);
    tapMine();
  }
  expect(own().mineArea).toBe(2);
  tapMine();
  expect(looks).not.toHaveBeenCalled();
  await advance(3000);
  tapMine();
  expect(looks.mock.calls.map(([, area]) => area)).toEqual([3]);
  // who comes back to it sees it already
  await advance(3000);
  looks.mockClear();
  closeView('LocalMineWarOccupyView');
  void rules().openMineInfoReq(3);
  await advance(500);
  tapMine();
  expect(looks).toHaveBeenCalledOnce();
});

test.each(['free', 'bound'])('who is %s fights once for a mine, however often they tap, and sees the fight', async (state) => {
  const { until, free, held, take, see, field, world } = await play();
  if (state === 'bound') await take(free[0]);
  await Promise.all((['LocalMineWarView', 'LocalMineWarOccupyView'] as const).map(loadView));
  await until(openView('LocalMineWarView'));
  await see(held);
  await until(rules().getHeroLineUpReq(held, field.row(held).minearea, field.row(held).mineid));
  await advance(600);
  const shown = vi.spyOn(services.reportPlayer, 'run');
  const fights = vi.spyOn(own(), 'changeMineReq');
  world.faults.late = 3000;
  const place = viewOf('LocalMineWarOccupyView')!.btnChange.toStage(80, 30);
  tap(place);
  await advance(500);
  if (state === 'bound') tap(viewOf('CommonTipView')!.yesBtn);
  for (let taps = 0; taps < 3; taps++) {
    await advance(700);
    tap(place);
  }
  await advance(2500);
  expect([viewOf('LocalMineWarOccupyView'), fights.mock.calls.length, shown.mock.calls.length]).toEqual([undefined, 1, 1]);
});

test('no fight covers what was tapped for since', async () => {
  const { world, until, held, see, field } = await play();
  await Promise.all((['LocalMineWarView', 'LocalMineWarOccupyView', 'LocalMineWarRecordView'] as const).map(loadView));
  await until(openView('LocalMineWarView'));
  await see(held);
  await until(rules().getHeroLineUpReq(held, field.row(held).minearea, field.row(held).mineid));
  await advance(600);
  const shown = vi.spyOn(services.reportPlayer, 'run');
  world.faults.late = 9000;
  tap(viewOf('LocalMineWarOccupyView')!.btnChange);
  await advance(800);
  // so long nobody waits under the clouds
  while (viewOf('CloudView')?.stage) await advance(100);
  closeView('LocalMineWarOccupyView');
  await advance(500);
  tap(viewOf('LocalMineWarView')!.btnRecord);
  await advance(12_000);
  expect([viewOf('LocalMineWarRecordView')?.stage !== undefined, shown.mock.calls.length]).toEqual([true, 0]);
});

test('who takes a free mine while the player looks at it isn\'t shown with the heroes of another holder', async () => {
  const { until, free, held, see, field } = await play();
  await loadView('LocalMineWarOccupyView');
  const look = async (mine: number) => {
    await see(mine);
    await until(rules().getHeroLineUpReq(mine, field.row(mine).minearea, field.row(mine).mineid));
    await advance(300);
    return viewOf('LocalMineWarOccupyView')!;
  };
  const icons = (view: { grpHeros: Group }) => (view.grpHeros.children[0] as Group).children.length;
  expect(icons(await look(held))).toBeGreaterThan(0);
  closeView('LocalMineWarOccupyView');
  const view = await look(free[0]);
  own().updateMineVo({ [free[0]]: record({}) });
  await advance(100);
  expect([view.grpHeros.visible, view.lbOccupant.text, icons(view)]).toEqual([true, '别人', 0]);
});

test('the war rests for the first hour of each week, also for who looks at it', async () => {
  const { until, world, free, take } = await play();
  await take(free[0]);
  await loadView('LocalMineWarView');
  await until(rules().openMineWarView());
  runCommand(world, '/mineWar', '{"state":"closed"}');
  await advance(500);
  expect([own().state, viewOf('LocalMineWarView'), Object.keys(mineFields.own.mines(world))]).toEqual([false, undefined, []]);
  runCommand(world, '/mineWar', '{"state":"open"}');
  await advance(500);
  expect(own().state).toBe(true);
});

test('bad lines leave the mines usable', async () => {
  const { world } = await play();
  await drill(world, 5053, () => own().openMineInfoReq(2));
});
