import { expect, test, vi } from 'vitest';
import { gameHost } from '../../battle/gameHost.ts';
import { services } from '../../core/services.ts';
import { mayFight } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { grant } from '../../../standin/game/bag.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { DragonVo } from './DragonVo.ts';
import { IdleViewModel } from './IdleViewModel.ts';
import { MoraleView } from '../morale/MoraleView.ts';

const RICH = { player: { level: 6 }, levels: { passed: 5 }, bag: { 1: '100' } };

test('a quick income is free, then a ticket pays it, then diamonds do', async () => {
  const { role, until } = await login({ ...RICH, bag: { 1: '100', 1041: '1' } });
  const model = IdleViewModel.getInst();
  const price = async () => {
    await advance(100);
    return [model.idle2HPrice, model.idle2HRemainTimes];
  };
  expect(await price()).toEqual([null, 2]);
  await until(model.request2h());
  expect(await price()).toEqual([[1041, 1], 2]);
  await until(model.request2h());
  expect(await price()).toEqual([[1, 20], 2]);
  await until(model.request2h());
  await until(model.request2h());
  expect(await price()).toEqual([[1, 60], 0]);
  expect(role.parts.bag[1]).toBe('40');

  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await until(model.request2h());
  expect(tips).toHaveBeenCalledTimes(1);
  // past the list the last price stays
  user.levels.idleInfo!.updateObject({ bn: 99 });
  expect(model.idle2HPrice).toEqual([1, 100]);
});

test('midnight brings a free income and help for who lags behind, also while nobody fights', async () => {
  const { world, until } = await login({ ...RICH, bag: { 1: '100', 1041: '1' } });
  const model = IdleViewModel.getInst();
  await until(model.request2h());
  pass(world, { days: 1 });
  await advance(100);
  expect([model.idle2HPrice, user.levels.idleInfo!.blv > 0]).toEqual([null, true]);
});

test('who lacks diamonds is led to where they are, and nothing is sent', async () => {
  const { role, until } = await login({ ...RICH, bag: {} });
  const asked = vi.spyOn(CommonUtils, 'showGold').mockImplementation(() => {});
  await until(IdleViewModel.getInst().reqEmpolyAct());
  expect([asked.mock.calls.length, role.parts.levels.friends]).toEqual([1, []]);
});

test('friends raise the income, as many as there are places', async () => {
  const { until } = await login({ ...RICH, bag: { 1: '500' } });
  const model = IdleViewModel.getInst();
  const bonuses = [model.idleAddition];
  for (let i = 0; i < 5; i++) {
    await until(model.reqEmpolyAct());
    await advance(50);
    bonuses.push(model.idleAddition);
  }
  expect(bonuses).toEqual([0, 5, 10, 20, 30, 30]);
});

test.each([[0, 1], [30.9, 1], [31, 2], [50.5, 2], [51, 3], [80.5, 3], [81, 4], [100, 4]])(
  'a chest that is full to %d percent looks like %d', async (share, state) => {
    await login();
    expect(IdleViewModel.getInst().getHandUpBtnState(share)).toBe(state);
  },
);

test('results of waves open over the battle alone', async () => {
  await login(RICH);
  const stat = { total: 1, mvpDmg: 1, percent: 100, mvpName: '', mvpIcon: '', quality: 1 };
  const { idle } = services;
  expect(idle.showEnable).toBe(true);
  App.ViewMgr.open(MoraleView);
  await tick();
  idle.openWin(stat);
  expect([idle.showEnable, idle.isWin]).toEqual([false, false]);
  App.ViewMgr.close(MoraleView);
  await openView('GetArticleView', { ob: [{ k: 1001, v: '1' }] });
  await tick();
  expect(idle.showEnable).toBe(false);
  closeView('GetArticleView');
  await tick();
  idle.switchShowResult();
  idle.openWin(stat);
  expect(idle.isWin).toBe(false);
  idle.switchShowResult();
  idle.openWin(stat);
  expect(idle.isWin).toBe(true);
});

test('only who has had time to read the switch in a result turns results off, and can take that back before it closes', async () => {
  await login(RICH);
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  await openView('BattleResultLoseView');
  await advance(200);
  const view = viewOf('BattleResultLoseView')!;
  const shown: boolean[] = [];
  for (const rest of [600, 8000, 8000]) {
    tap(view.labTip1);
    shown.push(services.idle.showResult);
    await advance(rest);
  }
  expect([shown, viewOf('BattleResultLoseView')]).toEqual([[true, false, true], view]);
  await advance(4000);
  expect(viewOf('BattleResultLoseView')).toBeUndefined();
});

test('what was claimed while a level was won is shown when its result has closed', async () => {
  const { until } = await login(RICH);
  await until(loadView('GetArticleView'));
  await until(openView('BattleResultWinView', {} as never));
  ItemUtils.showOpened([{ k: 1001, v: '5' }]);
  await advance(1000);
  expect(viewOf('GetArticleView')).toBeUndefined();
  closeView('BattleResultWinView');
  await advance(100);
  expect(viewOf('GetArticleView')).toBeDefined();
});

test('a result shows at once whole, though gains are told just then', async () => {
  const { until } = await login({ levels: { passed: 8 } });
  await until(openView('BattleResultWinView', {} as never));
  await advance(50);
  ItemUtils.showItems([{ k: 1001, v: '5' }]);
  await advance(1000);
  expect(viewOf('BattleResultWinView')!.grpContainer.alpha).toBe(1);
});

test.each([['GetArticleView', 8], ['BattleStatisticsView', 31]] as const)('whoever leaves %s open over a result finds the next fight begun', async (name, seconds) => {
  await login(RICH);
  await openView('BattleResultWinView', {} as never);
  tap({ x: 360, y: 1 });
  await openView(name, { ob: [{ k: 1001, v: '1' }], resultInfo: {}, battleResNpcDatas: [] } as never);
  await advance(seconds * 1000);
  expect(gameHost.isCovered()).toBe(true);
  await advance(10_000);
  expect([viewOf(name) !== undefined, gameHost.isCovered()]).toEqual([true, false]);
});

test('who wins a level while in a window reads there what it has unlocked, and meets who has joined on the way back', async () => {
  const { role, until } = await login({ levels: { passed: 14 } });
  // the army stands before the next wave
  vi.spyOn(services.battle, 'updateFrame').mockImplementation(() => void mayFight());
  await until(loadView('RecruitResultPopView'));
  const told = [vi.spyOn(ItemUtils, 'showToast'), vi.spyOn(ItemUtils, 'showRealyItemGet')];
  App.ViewMgr.open(MoraleView);
  await tick();
  user.levels.currentChallengeAward = grant(role, [{ k: 21007, v: 1 }, { k: 1, v: 10 }]);
  services.idle.openWin({} as never);
  expect(told[0].mock.calls[0][0]).toMatch(/14.*竞技场/);
  await advance(2000);
  App.ViewMgr.close(MoraleView);
  await advance(5000);
  expect([told.map(({ mock }) => mock.calls.length), viewOf('RecruitResultPopView')?.labName.text]).toEqual([[1, 0], '黑鹰']);
});

test('who is in a window reads once that a level was lost', async () => {
  await login({ levels: { passed: 14 } });
  const told = vi.spyOn(ItemUtils, 'showToast');
  App.ViewMgr.open(MoraleView);
  await tick();
  for (let i = 0; i < 2; i++) services.idle.openLose({} as never);
  expect(told.mock.calls).toEqual([[expect.stringContaining('第 15 关'), true]]);
});

test('morale buys spoils and lost morale comes back', async () => {
  const { role, until } = await login({ ...RICH, levels: { passed: 5, morale: 50, lost: 20 } });
  const model = IdleViewModel.getInst();
  expect([model.getMaxRestoreTimes(), model.computedMoraleRestorePrice(2), model.hasFreeFind]).toEqual([2, 40, true]);
  await until(user.levels.requestRestore(2));
  expect([model.curMorale, model.getMaxRestoreTimes()]).toEqual([10, 0]);
  const shown = vi.spyOn(user.bag, 'showAwards');
  await until(user.levels.reqRetrieve(0));
  expect([model.hasFreeFind, role.parts.bag[1031]]).toEqual([false, '4']);
  expect(shown).toHaveBeenCalledWith([{ k: 1031, v: '4' }]);
  await until(user.bag.useItemRequest(1031, 2));
  await advance(100);
  expect(model.curMorale).toBe(50);
  // who never heard of the first reply is told when asking again
  user.levels.idleInfo!.updateObject({ ar: [] });
  await expect(until(user.levels.reqRetrieve(0))).rejects.toMatchObject({ state: 1001 });
  await advance(100);
  expect(model.hasFreeFind).toBe(false);
});

test('what comes soon, by the level passed', async () => {
  await login();
  const model = IdleViewModel.getInst();
  const at = (oid: number) => {
    user.levels.idleInfo = new DragonVo({ oid });
    return model.foreshow?.id;
  };
  expect([0, 4, 5, 29, 30, 299, 300].map(at)).toEqual([1, 1, 2, 4, 5, 21, undefined]);
});
