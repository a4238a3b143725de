/*
 * Drives the fort's state and services against a local game world, without opening fort views
 * itself. The first test feeds replies straight into a bare FortModel; the later ones log in with
 * a prepared past, act through the services or user.fort, and read the outcome from user.fort or
 * from role.parts, the world's record of the player. Time has two hands: pass moves the world's
 * clock, while advance lets timers and messages run, so a pass needs an advance before its effects
 * can be checked. Toasts gather in said, in the order they appear.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { pass } from '../../standin/game/clock.ts';
import { runCommand } from '../../standin/game/commands.ts';
import { comrade } from '../../standin/comrade.ts';
import { bringBoss } from '../../standin/game/fort/bosses.ts';
import { login } from '../../standin/login.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { advance, tick } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { FortFriendTab, FortPrayKind, FortTrainState } from './FortDefine.ts';
import type { FortFriend } from './FortRecords.ts';
import { FortModel } from './FortModel.ts';
import { FortUtils } from './FortUtils.ts';

const FRIENDS = [900_031, 900_032, 900_033, 900_034];
const PAST = { levels: { passed: 100 }, player: { vip: 3 }, bag: { 1: '5000', 2: '90000000' }, friends: { friends: FRIENDS } };

let said: string[];
beforeEach(() => {
  // Emptied for each test, so a toast of one can't slip into the exact lists that the next one
  // compares.
  said = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
  vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
});

/**
 * The spread is shallow: a test that hands over its own bag replaces the whole bag, and has to
 * spread PAST.bag into it to keep the gold.
 */
async function loaded(past: Record<string, object> = {}) {
  const all = await login({ ...PAST, ...past });
  await all.until(user.fort.loadData());
  const sent = vi.spyOn(App.Socket, 'send');
  // splice(0) empties the record while reading it, so each call yields just the opcodes sent since
  // the call before.
  const opcodes = () => sent.mock.calls.splice(0).map(([{ protoType }]) => protoType);
  return { ...all, opcodes };
}

test('replies change what they name, and another fort takes the place of the last one', async () => {
  await login(PAST);
  const fort = new FortModel();
  // What comes as ntc is found in tcs afterwards, under its own key, and a null pcd reads as 0.
  fort.updateData({ tu: { 1: 3 }, ntc: { 2: { u: 1 } }, pcd: null });
  expect([fort.tcs, fort.pcd]).toEqual([{ 2: { u: 1 } }, 0]);
  fort.updateCh({ hl: { 1: 1 }, st: { 1: 2 } });
  // shl carries a single entry as key and value: it joins hl as 2: 4, while the entry under 1 and
  // the whole of st stay.
  fort.updateCh({ shl: { k: 2, v: 4 } });
  expect([fort.ch!.hl, fort.ch!.st]).toEqual([{ 1: 1, 2: 4 }, { 1: 2 }]);
  fort.updateMg({ aid: 7, a: 0.2, ih: 1, fb: { bid: 1, bcd: 50 } });
  // Without an aid the reply belongs to the fort already held, so pt is merged into it and the
  // boss time stays 50.
  fort.updateMg({ pt: 3 });
  expect([fort.mg, fort.mgBossTime]).toEqual([{ aid: 7, a: 0.2, ih: 1, pt: 3, fb: { bid: 1, bcd: 50 } }, 50]);
  // A different aid starts afresh: nothing of fort 7 may survive, neither its fb nor the boss time
  // taken from it.
  fort.updateMg({ aid: 8, n: 'B' });
  expect([fort.mg, fort.mgBossTime]).toEqual([{ aid: 8, n: 'B' }, 0]);
  const friend = (aid: number, bcd: number): FortFriend => ({ aid, n: '', h: 1, lv: 1, s: '1', bcd, ps: 1 });
  fort.updateFs([friend(1, 2), friend(2, 0)]);
  // Clears ps for friend 2 alone. Friend 2 has a bcd of 0 and so gets no entry in the boss times;
  // friend 1 is the one still counted in fsPsObserver.
  fort.updateFsByLf([2]);
  expect([[...fort.fsBossTimeMap], fort.fs!.map(({ ps }) => ps), fort.fsPsObserver]).toEqual([[['1_1', 2]], [1, 0], 1]);
});

test('each countdown asks once for what comes after it', async () => {
  const { world, opcodes } = await loaded();
  const { fort } = user;
  // No reply comes for these, so the countdowns aren't set anew and a request that is repeated can
  // be seen.
  for (const opcode of [4509, 4524, 4532, 4534, 4538]) world.faults.silent.add(opcode);
  fort.updateData({
    pp: { hcd: 2 }, tcs: { 1: { hid: 21001, ecd: 1 } }, ff: { uc: 1, cr: 2, rn: 3, on: 0, fb: { bid: 1, bcd: 1, acd: 0 } }, pcd: 1500, scd: 1,
  });
  // Throws away what was sent up to here, so that the five steps below start from an empty record.
  opcodes();
  const seen = [1, 2, 3, 4, 5].map(() => {
    fort.updateTime(1);
    return opcodes();
  });
  // the next fight comes one second late, and is asked for twice
  expect(seen).toEqual([[4538], [4509], [4532, 4524], [4524], []]);
  // Five seconds have passed, yet cr went from 2 to -2 and not to -3: it stops after the second
  // request. pcd counts in milliseconds and stops as soon as it is below zero: 1500, 500, -500.
  expect([fort.ff!.cr, fort.pcd, fort.ffBossTime, fort.shareCd]).toEqual([-2, -500, 0, 0]);
  expect(FortUtils.getTrainState(fort.tcs![1])).toBe(FortTrainState.FINISH);
  // With uc at 0 no fight has to come back, so cr stands still at 2.
  fort.updateData({ ff: { uc: 0, cr: 2 } });
  fort.updateTime(1);
  expect(fort.ff!.cr).toBe(2);
});

test('friends whose pool was helped stand first, legion members whose pool waits', async () => {
  await loaded();
  const row = (aid: number, more: Partial<FortFriend> = {}): FortFriend => ({ aid, n: '', h: 1, lv: 1, s: String(aid), lo: 0, ps: 0, ...more });
  // Friends 4 and 5 were last seen a little over two hours ago, the others are online. s equals
  // the aid, so among otherwise equal rows the higher aid comes first.
  const list = [row(1, { ps: 1 }), row(2), row(3, { bcd: 9 }), row(4, { lo: 9_000_000 }), row(5, { lo: 7_300_000 }), row(6)];
  user.fort.updateFs(list);
  user.fort.updateLfs(list.map((one) => ({ ...one, job: one.aid === 2 ? 1 : 3 })));
  user.fort.updateTop([5, 4]);
  const ids = (rows: { vo: FortFriend }[]) => rows.map(({ vo }) => vo.aid);
  // Pins decide first, 5 before 4 as in updateTop; then 3 for its boss; then 6 and 2, whose ps is
  // 0, by falling s; and 1 last, because its ps is set.
  expect(ids(services.fort.friendItemDatas)).toEqual([5, 4, 3, 6, 2, 1]);
  // Pins don't count here. 3 has the boss and 1 a waiting pool; of those online 2 precedes 6 by
  // its job despite the lower s; 5 and 4 are offline.
  expect(ids(services.fort.memberItemDatas)).toEqual([3, 1, 2, 6, 5, 4]);
  expect(services.fort.getHelpRedByType(FortFriendTab.ARRAY)).toBe(true);
});

test('gold gathers in what was built, prayers lift the pool, and help is given and returned', async () => {
  const { world, role, until } = await loaded();
  const { fort } = services;
  fort.setSelectCoinId(1);
  await until(fort.upGradeCoin());
  expect([fort.selectCoinLv, fort.judeEveryBuildLvHadUp()]).toEqual([1, true]);
  pass(world, { hours: 9 });
  await advance(200);
  expect([fort.isCoinRed, fort.isRed]).toEqual([true, true]);
  const before = Number(user.resource.gold);
  await until(fort.getCoinProfit());
  await advance(100);
  // Nine hours went by but eight hourly values are paid out: a building stops gathering when it
  // holds eight hours' worth.
  expect([Number(user.resource.gold) - before, fort.isCoinRed]).toEqual([8 * Number(FortUtils.getCoinValue(1)), false]);

  // The fourth prayer is one too many: pn stays at 3 and a toast says that the day's prayers are
  // used up. Splicing said below leaves it empty for the check at the end of the test.
  for (let prayer = 0; prayer < 4; prayer++) await until(fort.praySelf(FortPrayKind.DOUBLE));
  expect([user.fort.pp!.pn, user.fort.pp!.lv, said.splice(0)]).toEqual([3, 2, ['今天的祈愿次数已用完']]);
  await until(fort.getPrayLvAward(2));
  expect(user.fort.pp!.lr).toEqual([2]);

  runCommand(world, '/fort', '{"do":"help"}');
  await advance(200);
  const [{ id, ir }] = user.fort.pp!.rs!;
  expect([id, ir]).toEqual([FRIENDS[0], 0]);
  await until(fort.helpPlayerPray(id));
  // One act of help shows in three places: the request is marked as returned, hn counts it, and
  // the friend's own ps is cleared, so that onceHelpPray doesn't pick this friend again.
  expect([user.fort.pp!.rs![0].ir, user.fort.pp!.hn, user.fort.fs!.find(({ aid }) => aid === id)!.ps]).toEqual([1, 1, 0]);
  // a friend whose fort the player has left is among them
  await until(fort.joinPlayerFort(user.fort.fs!.find(({ ps }) => ps)!.aid));
  user.fort.leavePlayerFort();
  // Helping that friend must not bring back the fort just left, so mg has to stay undefined
  // afterwards.
  await until(fort.onceHelpPray());
  expect(user.fort.mg).toBe(undefined);
  await until(fort.onceHelpPray());
  expect([said, user.fort.pp!.hn]).toEqual([['暂时没有好友需要助力'], role.parts.fortPool.helped.length]);
});

test('a training ends, its reward costs energy, and the data tell of a lost end', async () => {
  const { world, role, until } = await loaded();
  const { fort } = services;
  fort.setSelectTrainId(1);
  fort.setSelectHeroId(21001);
  await until(fort.train(2, [{ k: 2, v: 50_000 }]));
  expect([fort.judeHadTrain(), FortUtils.getTrainState(fort.selectTrainCampVo)]).toEqual([true, FortTrainState.TRAIN]);
  // Worked out while the camp still holds the hero and the mode, and rounded down, since the
  // reward arrives in whole numbers.
  const expected = FortUtils.getTrainItemAwards(1, fort.selectTrainCampVo, 1.5).map(({ k, v }) => [k, Math.floor(Number(v))]);
  world.faults.silent.add(4538);
  pass(world, { hours: 3 });
  // The countdown runs out here and asks with 4538, but that reply is lost. Once replies come
  // again, the data that arrive have to bring the reward in bo by themselves.
  user.fort.updateTime(7200);
  await advance(6000);
  world.faults.silent.clear();
  said = [];
  await advance(200);
  expect(user.fort.tcs![1].bo!.map(({ k, v }) => [k, Number(v)])).toEqual(expected);
  // Takes the reward and starts again with the same hero and mode in one go; e rises to 1, and the
  // plain trainReward below raises it to 2.
  await until(fort.trainContinue());
  expect(user.fort.tcs![1]).toMatchObject({ hid: 21001, u: 2, e: 1 });
  runCommand(world, '/fort', '{"do":"trainings"}');
  await advance(200);
  await until(fort.trainReward());
  expect([user.fort.tcs![1].hid, user.fort.tcs![1].e, role.parts.bag[1152]]).toEqual([undefined, 2, undefined]);
  // nothing to pay with: the shop opens, nothing is sent
  await until(fort.trainReplenish(0, true));
  expect([said, user.fort.tcs![1].e]).toEqual([['材料不足'], 2]);
});

test('enemies are fought and hurt, a boss comes and friends strike it, and an item gives a fight back', async () => {
  const { world, role, until } = await loaded({ bag: { ...PAST.bag, 1151: '2' } });
  const { fort } = user;
  // The report's then never calls back, so nothing that waits for the end of a battle report runs
  // in this test.
  vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: () => {} }) } as any);
  const [first] = Object.keys(fort.ff!.ne!).map(Number);
  expect([Object.keys(fort.ff!.ne!).length, Object.keys(fort.ff!.oe!).length, services.fort.isCountRed]).toEqual([3, 3, true]);
  await until(services.fort.reqChallengeEnemyFoe(first, 10));
  // Ten fighters may or may not finish the enemy: a beaten one is gone from ne, a surviving one
  // has to show damage in ahp.
  const rest = fort.ff!.ne![first];
  expect([fort.ff!.uc, fort.ff!.ac, !rest || rest.ahp! > 0]).toEqual([1, 1, true]);
  await until(services.fort.reqChallengePlayer(Number(Object.keys(fort.ff!.oe!)[0]), 50));
  await until(user.bag.useItemRequest(1151, 1));
  await tick();
  // Two fights and one item given back leave uc at 1, and one of the two items remains.
  expect([fort.ff!.uc, role.parts.bag[1151]]).toEqual([1, '1']);

  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(200);
  expect([fort.ff!.fb!.ath, fort.bossData!.ws[2]!.n !== undefined]).toEqual([0, true]);
  await until(fort.reqFortChallengeBoss());
  const { ath, acd, bhr } = fort.ff!.fb!;
  expect([ath! > 0, acd! > 0, bhr!.length]).toEqual([true, true, 1]);
  // acd is still running after the first strike, so the world refuses a second one with state
  // 1001.
  await expect(until(fort.reqFortChallengeBoss())).rejects.toMatchObject({ state: 1001 });
  // Calls the friends. Their strikes follow while the hour passes: bhr grows beyond the player's
  // own entry, and ath rises without another strike by the player.
  await until(fort.fortBossIsAtk('1:0'));
  pass(world, { hours: 1 });
  await advance(200);
  expect([fort.ff!.fb!.bhr!.length > 1, fort.ff!.fb!.ath! > ath!]).toEqual([true, true]);
  // Together with the hour above this makes three hours and five seconds, after which the boss has
  // left and bid is 0.
  pass(world, { hours: 2, seconds: 5 });
  await advance(200);
  expect(fort.ff!.fb!.bid).toBe(0);
});

test("a friend's fort has its own boss, and its helpers are let in", async () => {
  const { until } = await loaded();
  await until(services.fort.joinPlayerFort(FRIENDS[1]));
  const { mg } = user.fort;
  expect([mg!.aid, Object.keys(mg!.hl!), mg!.mg, mg!.ih]).toEqual([FRIENDS[1], ['1', '2', '3'], 1, 0]);
  expect(services.fortFight.isOpenBossView(0, FRIENDS[1], false)).toBe(false);
  expect(services.fortFight.isOpenBossView(1, 1, false)).toBe(false);
  // A bid of 0 was turned away because no boss is there, the second call because of a missing
  // invitation; each left its own toast. With the 1 under key 0 of tia the visited fort's boss
  // opens.
  user.fort.updateMg({ tia: { 0: 1, 1: 0 } });
  expect([services.fortFight.isOpenBossView(1, FRIENDS[1], false), said]).toEqual([true, ['首领不在要塞', '对方没有邀请你参战']]);
});

test('who stands in the fort already when its owner calls for help is let in', async () => {
  const { world, role, until } = await loaded();
  const berta = comrade(world, 'qv_berta', { levels: { passed: 100 }, friends: { friends: [role.id] } }, []);
  // The friendship has to stand on both sides: Berta's list names the player already, and this
  // adds her to the player's, before the friends are loaded.
  Object.assign(role.parts.friends, { friends: [berta.role.id] });
  await until(user.fort.loadFriendDatas());
  bringBoss(berta.role);
  await until(services.fort.joinPlayerFort(berta.role.id));
  const isLetIn = () => services.fortFight.isOpenBossView(user.fort.mg!.fb!.bid, berta.role.id, false);
  expect(isLetIn()).toBe(false);
  // She calls her friends while the player is in her fort. The news must reach mg by itself, as
  // the player neither joins again nor reloads.
  berta.ask(4537, { set: '1:0' });
  await advance(100);
  expect([isLetIn(), user.fort.mg!.aid]).toEqual([true, berta.role.id]);
});
