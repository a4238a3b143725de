import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { enter, holderOf, placeOf } from '../../../standin/game/pvp/ladder.ts';
import { login } from '../../../standin/login.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { advance, lift, move, press, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Operation } from '../../framework/ModelBase.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ArenaView } from './ArenaInfo.ts';
import type { ArenaItemRenderer } from './ArenaItemRenderer.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';
import type { MineRankWidget } from './MineRankWidget.ts';

const HOUR = 3_600_000;
const rules = () => ArenaViewModel.getInst();

async function play(past: Record<string, object> = {}) {
  const session = await login({ levels: { passed: 14 }, ...past });
  await session.until(user.arena.loadViewData());
  const { world, id } = session.role;
  const stand = async (place: number) => {
    enter(world, id, place);
    await session.until(user.arena.loadViewData());
  };
  return { ...session, stand, own: () => placeOf(world, id) };
}

test('a victory takes the place of who was beaten, costs a fight, and is kept so that it can be seen again', async () => {
  const { role, until, own, stand } = await play();
  await stand(250);
  const [target] = user.arena.arenaInfo!.rankList;
  for (const hero of role.parts.heroes.list) Object.assign(hero, { lv: 100, star: 8 });
  const reply = await until(user.arena.challenge(target.r, target.aid));
  expect([reply!.fr.w, own(), user.arena.selfRank, user.arena.challengeCount]).toEqual([1, target.r, target.r, 4]);
  const [record] = await until(user.arena.getReport());
  expect(record).toMatchObject({ ai: role.id, dn: target.n, w: 1, ar: 250 - target.r });
  const { fr } = await until(socket.fetch(3057, { uid: record.uuid }));
  expect(fr!.nrl).toEqual(reply!.fr.nrl);
});

test('who comes second to a place reads so, sees how things stand now, and has lost no fight', async () => {
  const { role, until, own } = await play();
  const target = user.arena.arenaInfo!.rankList[0];
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  enter(role.world, target.aid, target.r + 2);
  const before = own();
  await loadView('ArenaChallengeView');
  await until(rules().openChallengeReq(target)!);
  await advance(400);
  tap(viewOf('ArenaChallengeView')!.btnChallenge);
  await advance(300);
  expect(viewOf('ArenaChallengeView')).toBeUndefined();
  expect(tips).toHaveBeenCalledWith(expect.stringContaining('已经变化'));
  expect([own(), user.arena.challengeCount]).toEqual([before, 5]);
  expect(user.arena.arenaInfo!.rankList.find(({ aid }) => aid === target.aid)?.r).not.toBe(target.r);
});

test('whom the player can\'t fight yet can be looked at, and the first tap tells why', async () => {
  const { stand } = await play();
  await stand(12);
  await loadView('ArenaView');
  await loadView('ArenaChallengeView');
  await openView('ArenaView');
  await advance(500);
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const first = rowsIn<ArenaItemRenderer>(viewOf('ArenaView')!.grpRankList).find(({ data }) => data.r === 1)!;
  first.btnChallenge.dispatchEventWith(TOUCH_TAP);
  await advance(500);
  expect(tips).toHaveBeenCalledWith(expect.stringContaining('前 10 名'));
  expect(viewOf('ArenaChallengeView')?.stage).toBeDefined();
});

test('somebody else who plays finds in their own records who has come for their place', async () => {
  const { role, until, stand } = await play();
  const other = role.world.role('qv_bob', role.sid);
  await stand(250);
  enter(role.world, other.id, 240);
  for (const hero of role.parts.heroes.list) Object.assign(hero, { lv: 100, star: 8 });
  const place = placeOf(role.world, role.id);
  await until(user.arena.loadViewData());
  const reply = await until(user.arena.challenge(240, other.id));
  expect([reply!.fr.w, placeOf(role.world, other.id), placeOf(role.world, role.id)]).toEqual([1, place, 240]);
  expect(other.parts.arena.records[0]).toMatchObject({ ai: role.id, w: 1, ar: place - 240 });
});

test('fights come back one by one, and asking for them ends when they are there', async () => {
  const { role, until } = await play();
  runCommand(role.world, '/arena', '{"fights":3}');
  await until(user.arena.loadViewData());
  expect(user.arena.rt).toBeGreaterThan(HOUR);
  pass(role.world, { hours: 2 });
  await until(user.arena.refreshChallenge());
  expect(user.arena.challengeCount).toBe(4);
  pass(role.world, { hours: 40 });
  await until(user.arena.refreshChallenge());
  expect(user.arena.challengeCount).toBe(5);
});

test('while the player is away others climb and challenge them, and midnight pays their place', async () => {
  const { role, until, stand } = await play();
  await stand(150);
  const before = Array.from({ length: 50 }, (_, i) => holderOf(role.world, i + 1));
  const mails = role.parts.mail.list.length;
  pass(role.world, { days: 3 });
  await until(user.arena.loadViewData());
  expect(Array.from({ length: 50 }, (_, i) => holderOf(role.world, i + 1))).not.toEqual(before);
  const records = await until(user.arena.getReport());
  expect(records.length).toBeGreaterThan(3);
  expect(records.every(({ ai }) => ai !== role.id)).toBe(true);
  const paid = role.parts.mail.list.slice(mails).filter(({ tid }: { tid?: number }) => tid === 31);
  expect(paid).toHaveLength(3);
});

test('each further fight costs its step; the rules hold back who has none left or stands too far from the top', async () => {
  const { role, until, stand } = await play({ bag: { 1: '1000' } });
  const info = user.arena.arenaInfo!.serverData;
  const priceAt = (bought: number, n: number) => {
    info.bn = bought;
    return rules().purchaseCost(n);
  };
  expect([priceAt(0, 0), priceAt(0, 3), priceAt(5, 3), priceAt(20, 2)]).toEqual([
    { k: 1, v: 0 }, { k: 1, v: 80 }, { k: 1, v: 280 }, { k: 1, v: 200 },
  ]);
  info.bn = 0;
  await until(user.arena.purchaseChallenge(2));
  expect([user.arena.challengeCount, role.parts.bag[1]]).toEqual([7, '960']);

  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await stand(11);
  await until(rules().challenge(3, holderOf(role.world, 3)!));
  expect(tips).toHaveBeenLastCalledWith(expect.stringContaining('前三名'));
  await loadView('ArenaPurchaseView');
  user.arena.arenaInfo!.serverData.hn = 0;
  await until(rules().challenge(3, holderOf(role.world, 3)!));
  expect(tips).toHaveBeenLastCalledWith(expect.stringContaining('次数不足'));
  await advance(100);
  expect(viewOf('ArenaPurchaseView')).toBeDefined();
});

test('the ladder shows the best above the player\'s neighbours, who can be challenged or swept', async () => {
  const { until, stand } = await play();
  await loadView('ArenaView');
  await stand(60);
  await until(openView('ArenaView'));
  await advance(500);
  const rows = () => rowsIn<any>(viewOf('ArenaView')!.grpRankList).toSorted((a, b) => a.itemIndex - b.itemIndex);
  expect(rows().map(({ data, btnChallenge }) => [data.r, btnChallenge.visible && btnChallenge.label])).toEqual([
    [1, '挑战'], [2, '挑战'], [3, '挑战'], [45, '挑战'], [50, '挑战'], [55, '挑战'], [60, false], [65, '扫荡'],
  ]);
  await loadView('ArenaSweepView');
  tap(rows()[7].btnChallenge);
  await advance(500);
  tap(viewOf('ArenaSweepView')!.btnOneSweep);
  await advance(500);
  expect(user.arena.challengeCount).toBe(0);
  await stand(2);
  await advance(500);
  expect(rows().map(({ data }) => data.r)).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
});

test('hourglasses are counted beside the own place', async () => {
  const { until, stand } = await play();
  await loadView('ArenaView');
  await stand(22);
  await until(openView('ArenaView'));
  await advance(500);
  const { award3 } = viewOf('ArenaView')!.container.children.find((child) => 'award3' in child) as unknown as MineRankWidget;
  expect(award3.txt2.text).toBe('×3');
});

test('the first ones of all stand above the player\'s neighbours unless these begin among them', async () => {
  await play();
  const at = (...places: number[]) => places.map((r) => ({ r })) as ArenaView[];
  const seen = (...places: number[]) => {
    user.arena.arenaInfo!.updateFromServer(Operation.mod, { avl: at(...places), tvl: at(1, 2, 3) });
    return user.arena.arenaInfo!.ladder.map(({ r }) => r);
  };
  expect([seen(4, 5), seen(3, 4), seen()]).toEqual([[1, 2, 3, 4, 5], [3, 4], [1, 2, 3]]);
});

async function goToBag() {
  closeView('ArenaChallengeView');
  await advance(200);
  tap(viewOf('BottomNavigateView')!.btnDepot);
}

test.each([
  [1000, 0, () => closeView('ArenaChallengeView')],
  [3000, 1, () => closeView('ArenaChallengeView')],
  [1000, 0, goToBag], [2050, 1, goToBag],
])('who leaves the window %d ms after a challenge has fought %d times, and reads how it went', async (afterMs, fights, leave) => {
  const { world, until } = await play();
  await loadView('ArenaChallengeView');
  await until(rules().openChallengeReq(user.arena.arenaInfo!.rankList[0])!);
  await advance(400);
  const told = [vi.spyOn(ToastUtils, 'showTipsDownToUp'), vi.spyOn(ItemUtils, 'showToast')];
  const scene = App.SceneMgr.getCurrScene();
  world.faults.late = 2000;
  tap(viewOf('ArenaChallengeView')!.btnChallenge);
  await advance(afterMs);
  await leave();
  await advance(5000);
  world.faults.late = 0;
  await until(user.arena.loadViewData());
  expect([user.arena.challengeCount, told.flatMap(({ mock }) => mock.calls).length, App.SceneMgr.getCurrScene()]).toEqual([5 - fights, fights, scene]);
});

test('the window of a challenge shows where the player stands now, and closes when that is above the other', async () => {
  const { until, stand } = await play();
  await stand(60);
  await loadView('ArenaChallengeView');
  await until(rules().openChallengeReq(user.arena.arenaInfo!.rankList[0])!);
  await advance(300);
  const { lbRank0 } = viewOf('ArenaChallengeView')!;
  await stand(58);
  await advance(100);
  expect(lbRank0.text).toBe('58');
  await stand(20);
  await advance(500);
  expect(viewOf('ArenaChallengeView')).toBeUndefined();
});

test('a hero that is dragged onto another place changes with who stands there', async () => {
  const { until } = await play();
  await loadView('ArenaChallengeView');
  await until(user.arena.openChallengeReq(user.arena.arenaInfo!.rankList[0], 0));
  await advance(300);
  const view = viewOf('ArenaChallengeView')!;
  const [one, , , other] = view.groHero.children as any[];
  const [first, second] = [user.hero.position_map.get(1), user.hero.position_map.get(5)];
  press(one);
  move(other);
  lift();
  await advance(600);
  expect([user.hero.position_map.get(5), user.hero.position_map.get(1)]).toEqual([first, second]);
});

test('bad lines leave the arena usable', async () => {
  const { role, stand } = await play();
  await stand(200);
  await drill(role.world, 3655, () => user.arena.sweep(1, 220));
});

test('fights that are being bought can\'t be called off', async () => {
  const { role, until, world } = await play({ bag: { 1: '500' } });
  await loadView('ArenaPurchaseView');
  await until(openView('ArenaPurchaseView'));
  await advance(600);
  const { btnUse, btnCancel } = viewOf('ArenaPurchaseView')!;
  world.faults.late = 2000;
  tap(btnUse);
  await advance(900);
  tap(btnCancel);
  await advance(300);
  expect(viewOf('ArenaPurchaseView')?.stage).toBeDefined();
  await advance(3000);
  expect([viewOf('ArenaPurchaseView')?.stage, role.parts.bag[1]]).toEqual([undefined, '480']);
});
