import { expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { heroes } from '../../../standin/game/heroes/heroes.ts';
import { legionOf } from '../../../standin/game/legion/legions.ts';
import { login } from '../../../standin/login.ts';
import { SpaceTimeState } from '../../core/kinds/featureKinds.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { ChatConfig } from '../../social/chat/ChatConfig.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { SpaceTimeChatItem } from './SpaceTimeChatItem.ts';
import { SpaceTimeConfig } from './SpaceTimeConfig.ts';
import type { SpaceTimeView } from './SpaceTimeView.ts';
import { SpaceTimeViewModel } from './SpaceTimeViewModel.ts';

const HOUR = 3600;
const boss = () => services.spaceTime;

async function play(past: Record<string, object> = {}) {
  const session = await login({ levels: { passed: 100 }, player: { level: 30, vip: 4 }, bag: { 1: '1000' }, ...past });
  const { world } = session.role;
  const order = (what: object) => runCommand(world, '/worldBoss', JSON.stringify(what));
  await session.until(user.spaceTime.loadData());
  return { ...session, world, order };
}

const mailsOf = (role: { parts: Record<string, any> }) => Object.values(role.parts.mail?.mails ?? role.parts.mail ?? {}).flat();

test('all wear the boss down; the player strikes last, and is paid when the event ends', async () => {
  const { role, world, until, order } = await play();
  runCommand(world, '/legion', '{"do":"join","legion":3}');
  order({ state: 'prepare', seconds: HOUR });
  await tick();
  expect([boss().isStatePrepare, boss().curEntranceStr.length > 0, boss().isShowSpaceTimeRed]).toEqual([true, true, false]);
  pass(world, { seconds: HOUR + 1 });
  await advance(200);
  expect([boss().isStateOpen, boss().isShowSpaceTimeRed]).toEqual([true, true]);
  pass(world, { seconds: HOUR });
  await until(boss().worldBossLoad());
  const { p, ath } = user.spaceTime;
  expect(p! + ath!).toBeLessThan(2);
  expect(Object.values(user.fort.bossData!.ws).map((unit) => unit?.n)).toContain('熔炉巨像');

  const show = vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  await until(boss().worldBossJump(1));
  order({ left: 0.00001 });
  await until(boss().worldBossChallenge());
  expect(user.spaceTime.bk).toMatchObject({ aid: role.id });
  expect([boss().isBossHasKill, user.spaceTime.ath, boss().isShowSpaceTimeRed, show.mock.calls.length]).toEqual([true, 0, false, 1]);
  expect(show.mock.calls[0][0].ob!.find(({ k }) => k === 1022)).toMatchObject({ k: 1022 });
  await expect(until(user.spaceTime.worldBossChallenge())).rejects.toMatchObject({ state: 1001 });

  const before = JSON.stringify(mailsOf(role)).split('世界首领').length;
  pass(world, { hours: 1 });
  await advance(200);
  expect([user.spaceTime.s, JSON.stringify(mailsOf(role)).split('世界首领').length - before]).toEqual([0, 3]);
  // for some days the player's legion wears what they have won for it
  const { flags } = legionOf(world, role.id)!;
  expect(flags[106]).toBeGreaterThan(world.now());
  pass(world, { days: 4 });
  await advance(200);
  expect(legionOf(world, role.id)!.flags[106]).toBeUndefined();
  show.mockRestore();
});

test('without anybody who plays, the invented players kill him before his time is over', async () => {
  const { order, world, until } = await play();
  order({ state: 'open', seconds: 2 * HOUR });
  pass(world, { seconds: 1.95 * HOUR });
  await until(boss().worldBossLoad());
  expect([boss().isStateOpen, boss().isBossHasKill]).toEqual([true, true]);
});

test('what a player has done stays when a stronger one comes, and they see who passes them', async () => {
  const { role, until, order } = await play();
  order({ state: 'open', seconds: HOUR });
  vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  await tick();
  await until(boss().worldBossJump(1));
  await until(boss().worldBossChallenge());
  const { h, hr, ath, p } = user.spaceTime;

  const strong = comrade(role.world, 'qv_veteran', { levels: { passed: 100 } }, []);
  for (const hero of heroes(strong.role).list) Object.assign(hero, { lv: 150, star: 8 });
  strong.ask(4761);
  await until(boss().worldBossLoad());
  expect([user.spaceTime.h, user.spaceTime.p! + user.spaceTime.ath!]).toEqual([h, expect.closeTo(p! + ath!, 2)]);
  strong.ask(4763);
  pass(role.world, { seconds: 5 });
  await advance(200);
  expect(user.spaceTime.hr).toBeGreaterThan(hr!);
});

test("the battle's bar is as long as what is left of the present layer", async () => {
  const { until, order } = await play();
  const show = vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  order({ state: 'open', seconds: HOUR });
  await tick();
  await until(boss().worldBossJump(1));
  // just above the last layer he doesn't fall with the one that breaks
  const breaking = 0.3335;
  for (const left of [0.92, 0.5, breaking, 0.2]) {
    order({ left });
    await until(boss().worldBossChallenge());
    const { aa: { d = 0 }, pa: { us: [{ hp, thp }] } } = show.mock.lastCall![0].fr!;
    expect(hp).toBeGreaterThan(d);
    if (left !== breaking) expect(boss().getSpaceTimeBattleHp(hp, thp)).toBeCloseTo((100 * (hp - d)) / thp, 0);
    await until(boss().worldBossCleanCd());
  }
  show.mockRestore();
});

test('a row of taps fights once when the line is lost meanwhile, and pays for no wait', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { role, world, order } = await play();
  order({ state: 'open', seconds: HOUR });
  await tick();
  boss().jumpToView();
  while (!viewOf('SpaceTimeMainView')?.isInit()) await advance(100);
  await advance(1000);
  const { btn } = viewOf('SpaceTimeMainView')!.contentGrp.children.at(-1) as SpaceTimeView;
  const place = btn.toStage(btn.width / 2, btn.height / 2);
  world.faults.cut.add(4763);
  for (let count = 0; count < 40; count++) {
    tap(place);
    await advance(150);
  }
  expect([user.spaceTime.n, role.parts.bag[1]]).toEqual([1, '1000']);
});

test('waits are cleared for a price, without fighting at once; sweeps are counted', async () => {
  const { role, until, order } = await play();
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const show = vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  order({ state: 'open' });
  await tick();
  await until(boss().worldBossJump(1));
  await until(boss().worldBossChallenge());
  const [damage, diamonds] = [user.spaceTime.h, role.parts.bag[1]];
  expect(boss().curFcd).toBeGreaterThan(0);
  await until(boss().worldBossChallenge());
  expect([boss().curFcd, user.spaceTime.h, diamonds - role.parts.bag[1]]).toEqual([0, damage, 10]);

  expect([boss().saoCountByVip, boss().saoLessTimes]).toEqual([5, 5]);
  await until(boss().worldBossSweep());
  expect([show.mock.calls.at(-1)![0].extra!.rate!.length, user.spaceTime.n, boss().saoLessTimes, boss().curScd > 0]).toEqual([3, 4, 4, true]);
  await until(boss().worldBossSweep());
  expect([boss().curScd, boss().saoLessTimes]).toEqual([0, 4]);
  user.spaceTime.updateData({ sn: 5, scd: 20 });
  await until(boss().worldBossSweep());
  expect(tips).toHaveBeenLastCalledWith('今天的扫荡次数已用完');
  expect(boss().saoCountDesc).toBe('VIP 6 每天可扫荡 8 回');
  show.mockRestore();
});

test('a message changes what it names, and a new state closes the small rankings', async () => {
  await play();
  const { spaceTime } = user;
  const killer = { aid: 7, sid: 1, sn: 'S1', n: '甲', s: 1, t: 1, i: 1 };
  spaceTime.updateData({ s: 1, bk: killer, rs: { 1: 1 }, fcd: 30 });
  spaceTime.updateData({ bk: null, fcd: 0 });
  expect([spaceTime.bk, boss().getRankState(1), boss().curFcd]).toEqual([killer, 1, 0]);
  spaceTime.updateData({ s: 1, bk: 0 });
  expect([boss().isBossHasKill, boss().getRankState(1)]).toEqual([false, undefined]);
  // what is left of the layer that shows: the battle's bar never says nothing while he lives
  const shown = (p: number | undefined, ath: number) => {
    spaceTime.updateData({ p });
    return boss().getSpaceTimeBattleHp(ath, 1);
  };
  expect([shown(1.5, 1), shown(0.3, 1), shown(0, 0.0001)]).toEqual([50, 30, 0.1]);
  spaceTime.updateData({ bk: killer });
  expect(shown(0, 0.0001)).toBe(0);
});

test('awards are looked up by the type of the boss and the band', () => {
  const text = '1#1:30%2:500,1:20;31:99999%2:800|2#1:99999%2:900';
  expect([[1, 30], [1, 99_999], [2, 5], [3, 1]].map(([type, key]) => SpaceTimeConfig.awardsOf(text, type, key))).toEqual(['2:500,1:20', '2:800', '2:900', '']);
  const rows = [[1, 1], [2, 5], [1, 3]].map(([bosstype, rank], id) => ({ id, bosstype, rank, rankawards: '2:1' }));
  expect(SpaceTimeConfig.bandsOf(rows, 1).map(({ firstRank, rearRank }) => [firstRank, rearRank])).toEqual([[1, 1], [2, 3]]);
});

test('the window lets only what fits the phase, and leads back to the hall when the player or the event closes it', async () => {
  const { until, order } = await play();
  await Promise.all([loadView('SpaceTimeMainView'), loadView('CrossServerHallView')]);
  order({ state: 'prepare' });
  await tick();
  boss().jumpToView();
  await advance(200);
  const view = viewOf('SpaceTimeMainView')!;
  const open = [0, 1, 2, 3].map((tab) => view.checkChangeView(tab));
  order({ state: 'open' });
  await advance(200);
  expect([open, [0, 1, 2, 3].map((tab) => view.checkChangeView(tab))]).toEqual([[true, true, false, false], [true, true, true, true]]);
  // a fight that covers it goes on
  view.removeFromParent();
  boss().spaceTimeEnd(SpaceTimeState.OPEN, SpaceTimeState.CLOSE);
  expect([viewOf('SpaceTimeMainView'), isOpenOrComing('CrossServerHallView')]).toEqual([view, false]);
  view.addToParent();
  await until(openView('SpaceTimeRewardMainView'));
  order({ state: 'closed' });
  await advance(200);
  const left = [viewOf('SpaceTimeMainView'), viewOf('SpaceTimeRewardMainView'), isOpenOrComing('CrossServerHallView')];
  expect(left).toEqual([undefined, undefined, true]);
  expect([0, 1, 2, 3].map((tab) => view.checkChangeView(tab))).toEqual([true, false, true, true]);
  await until(openView('SpaceTimeRewardMainView'));
  await advance(200);
  expect(rowsIn(viewOf('SpaceTimeRewardMainView')!.killItemGrp)).toHaveLength(3);
});

test('chat lines fly one behind the other, and come back to the pool when their lane goes', async () => {
  await play();
  await loadView('SpaceTimeMainView');
  SpaceTimeViewModel.showChatPool = [];
  const lane = new SpaceTimeChatItem();
  await openView('SpaceTimeMainView');
  await tick();
  viewOf('SpaceTimeMainView')!.addChild(lane);
  for (const id of [1, 2, 3]) lane.push({ id, c: 7, st: id, msg: '冲啊'.repeat(12 * id), sAct: { aid: id, n: '<b>甲', sn: 'S3' } } as ChatMessage);
  await advance(1100);
  expect(lane.itemGrp.children).toHaveLength(1);
  await advance(3000);
  const flying = lane.itemGrp.children.length;
  expect(flying).toBeGreaterThan(1);
  lane.removeSelf();
  expect([SpaceTimeViewModel.showChatPool.length, lane.itemGrp.children.length, lane.waitList]).toEqual([flying, 0, []]);
  // nobody looks on for weeks
  for (let id = 1; id <= ChatConfig.KEEPMAX + 5; id++) boss().addWorldBossBullet({ id } as ChatMessage);
  expect([boss().showChatVoList.length, boss().showChatVoList[0].id]).toEqual([ChatConfig.KEEPMAX, 6]);
});

test('before the boss no battle is drawn, but the report of a fight is', async () => {
  const { order } = await play();
  order({ state: 'open', seconds: HOUR });
  await tick();
  await loadView('SpaceTimeMainView');
  const isDrawn = () => LayerMgr.getLayer(Layer.Fight)!.visible;
  void openView('SpaceTimeMainView');
  await advance(1000);
  expect(isDrawn()).toBe(false);
  services.reportPlayer.prepare();
  await advance(1000);
  expect([App.SceneMgr.getCurrScene(), isDrawn()]).toEqual([SceneId.BATTLE, true]);
});
