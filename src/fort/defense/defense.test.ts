import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, isOpenOrComing, loadView, openView, viewOf } from '../../core/views.ts';
import { wallTime } from '../../engine/loop.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { DefenseConst } from './DefenseConst.ts';
import { DefenseRecordFilter, DefenseRecordKind } from './DefenseDefine.ts';
import { DefenseUtils } from './DefenseUtils.ts';

const post = () => services.defense;

async function play(past: Record<string, object> = {}) {
  const session = await login({ levels: { passed: 100 }, player: { level: 30, vip: 4 }, bag: { 1: '1000' }, ...past });
  const { world } = session.role;
  const order = async (what: object) => {
    runCommand(world, '/post', JSON.stringify(what));
    await advance(200);
  };
  await session.until(user.defense.loadData());
  return { ...session, world, order };
}

test('invented players take the post and fight for it; the player takes it, holds it, and is paid at the end', async () => {
  const { role, world, until, order } = await play();
  await order({ state: 'open', seconds: 7200 });
  pass(world, { seconds: 600 });
  await until(post().joinLoadData());
  expect([post().isStateOpen, user.defense.id! > 0, post().isDefense, post().rankTimeMinItemDatas.length > 0]).toEqual([true, true, false, true]);
  const play4706 = vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: () => {} }) } as never);
  await until(Promise.resolve(post().challengeBoss()));
  expect([play4706.mock.calls.length, post().curWaitCcd, Number(role.parts.bag[1161])]).toEqual([1, 20, 5]);

  await order({ player: role.uid.replace('qv_', '') });
  expect([post().isDefense, user.defense.hp]).toEqual([true, 1]);
  pass(world, { seconds: 14 });
  await until(post().joinLoadData());
  expect(Math.round(user.defense.at!)).toBeGreaterThanOrEqual(14);
  await until(Promise.resolve(post().challengeOthers()));
  expect(post().curWaitBcd).toBe(40);
  await until(post().treat());
  expect(user.defense.scd).toBe(90);
  pass(world, { seconds: 1800 });
  await until(Promise.all([post().lookRecord(DefenseRecordKind.DEFENSE), post().lookRecord(DefenseRecordKind.SCORE)]));
  expect([user.defense.rr!.length > 3, user.defense.pr!.length > 0]).toEqual([true, true]);

  const mails = () => JSON.stringify(role.parts.mail).split('防御战').length - 1;
  const before = mails();
  await order({ state: 'show' });
  expect([post().isStateShow, post().isChallengeRed, mails() > before]).toEqual([true, false, true]);
  play4706.mockRestore();
});

test('who fights again at once is asked and pays', async () => {
  const { role, until, order } = await play();
  await order({ state: 'open' });
  const ask = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  const play4706 = vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: () => {} }) } as never);
  user.defense.id = 0;
  await until(Promise.resolve(post().challengeBoss()));
  if (post().isDefense) return;
  const diamonds = Number(role.parts.bag[1]);
  post().challengeBoss();
  const agree = ask.mock.calls[0][0].okCallBack!;
  await until(agree() as Promise<void>);
  expect(diamonds - Number(role.parts.bag[1])).toBe(10);
  // whoever stands there hears of the end, also when they answer the question after it
  const tell = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  await openView('DefenseMainView');
  await order({ state: 'closed' });
  agree();
  expect([tell.mock.calls, diamonds - Number(role.parts.bag[1])]).toEqual([[[2537], [2537]], 10]);
  tell.mockRestore();
  ask.mockRestore();
  play4706.mockRestore();
});

test("the wait after a holder's sortie holds, whatever else the servers' clock has to tell with it", async () => {
  const { world, role, until, order } = await play();
  await order({ state: 'open' });
  await order({ player: role.uid.slice(3) });
  await until(post().joinLoadData());
  vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: () => {} }) } as never);
  expect([post().isDefense, post().curWaitBcd]).toEqual([true, 0]);
  world.ahead += 4000;
  await until(Promise.resolve(post().challengeOthers()));
  await advance(100);
  expect(post().curWaitBcd).toBeGreaterThan(0);
  vi.restoreAllMocks();
});

test('only the time until the next phase runs in all of them', async () => {
  const { order } = await play();
  await order({ state: 'show' });
  Object.assign(user.defense, { startCd: 3, t: 5, scd: 9 });
  for (let i = 0; i < 5; i++) user.defense.updateTime(1);
  expect([user.defense.startCd, user.defense.t, user.defense.scd]).toEqual([-2, 5, 9]);
  Object.assign(user.defense, { state: 1, id: 7, aid: 7, at: 1, scd: 0.5 });
  user.defense.updateTime(1);
  expect([user.defense.t, user.defense.at, user.defense.scd]).toEqual([6, 2, -0.5]);
  // nobody is the holder before the room is known
  Object.assign(user.defense, { id: undefined, aid: undefined });
  expect(post().isDefense).toBe(false);
});

test('results float up one after another; without the screen the last ones wait for it', async () => {
  const { role, until, order } = await play();
  await Promise.all([loadView('DefenseMainView'), loadView('CrossServerHallView')]);
  await order({ state: 'open' });
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  post().setShowTxt([{ ty: 4, ags: [] }], []);
  post().setShowTxt([{ ty: 2, ags: ['甲'] }, { ty: 3, ags: ['乙'] }, { ty: 9, ags: [] }], [{ k: 2, v: '5' }, { k: 2, v: '6' }]);
  post().jumpToView();
  await advance(600);
  expect(tips.mock.calls.map(([text]) => text).filter((text) => /甲|乙|占领/.test(String(text)))).toEqual(['击败了 甲！', '被 乙 击退']);
  const view = viewOf('DefenseMainView')!;
  expect([view.btnChallenge.label, view.grpTime.visible, view.grpDefense.visible]).toEqual(['挑战', false, false]);
  // over a new line the player is in the room again
  await until(user.defense.loadData());
  await order({ player: role.uid.replace('qv_', '') });
  expect(post().isDefense).toBe(true);
  await order({ state: 'closed' });
  expect([view.btnChallenge.label, view.grpTime.visible, view.scChat.visible, rowsIn(view.grpRankTime)]).toEqual(['暂未开放', true, false, []]);
  tips.mockRestore();
});

test('while a fight covers the screen nothing floats up and no other challenge begins; the red dot follows the wait', async () => {
  const { order } = await play();
  await loadView('DefenseMainView');
  await order({ state: 'open' });
  post().jumpToView();
  await advance(200);
  const view = viewOf('DefenseMainView')!;
  const isRed = () => view.btnChallenge.getComponent(Reddot)!.redPoint.visible;
  Object.assign(user.defense, { id: 7, au: 1, ccd: 3, recordCcd: wallTime() });
  await advance(1100);
  const before = isRed();
  const fight = vi.spyOn(post(), 'challengeBossCS').mockRejectedValue(new Error('refused'));
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  view.removeFromParent();
  post().setShowTxt([{ ty: 2, ags: ['甲'] }], []);
  await advance(3000);
  expect([before, fight.mock.calls.length, tips.mock.calls.length]).toEqual([false, 0, 0]);
  view.addToParent();
  user.defense.au = 0;
  await advance(1100);
  expect(isRed()).toBe(true);
  user.defense.au = 1;
  user.defense.updateTime(1);
  expect(fight).toHaveBeenCalledTimes(1);
  fight.mockRestore();
  tips.mockRestore();
});

test('who has a window open above the post is drawn into no challenge until they close it', async () => {
  const { order } = await play();
  await Promise.all((['DefenseMainView', 'DefenseSkillPopView'] as const).map(loadView));
  await order({ state: 'open' });
  post().jumpToView();
  await advance(200);
  const fight = vi.spyOn(post(), 'challengeBossCS').mockRejectedValue(new Error('refused'));
  void openView('DefenseSkillPopView');
  await advance(200);
  Object.assign(user.defense, { id: 7, au: 1 });
  await advance(3000);
  expect([isOpenOrComing('DefenseSkillPopView'), fight.mock.calls.length]).toEqual([true, 0]);
  closeView('DefenseSkillPopView');
  await advance(1500);
  expect(fight).toHaveBeenCalled();
  fight.mockRestore();
});

test('records are filtered and told; names are text', async () => {
  await play();
  user.defense.rr = [5, 6, 7, 8].map((ty) => ({ ty, n: '12:00', no: '<甲>', nt: '乙', ch: 0.1234 }));
  post().selectRecordType(DefenseRecordFilter.CHALLENGE);
  expect(post().defenseRecord.map(({ ty }) => ty)).toEqual([6, 7]);
  expect(DefenseConst.recordSelectTypeMap[DefenseRecordFilter.ALL]).toHaveLength(6);
  const line = DefenseUtils.formatRecord(user.defense.rr[1], DefenseRecordKind.DEFENSE);
  expect([line.includes('&lt;甲&gt;'), line.includes('12.34%'), line.endsWith('\n')]).toEqual([true, true, true]);
  await openView('DefenseRecordMainPopView', { index: DefenseRecordKind.DEFENSE });
  await advance(200);
  const view = viewOf('DefenseRecordMainPopView')!;
  const [page] = view.grpPage.children as any[];
  tap(rowsIn(page.grpSelect)[1]);
  await tick();
  expect(post().curRecordType).toBe(DefenseRecordFilter.DEFENSE);
});
