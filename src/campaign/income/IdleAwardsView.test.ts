import { expect, test, vi } from 'vitest';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import type { Container } from '../../engine/display/Container.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { isAwaited } from '../../framework/behaviors/Wait.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { wavesOf } from '../../../standin/game/campaign/waves.ts';
import { login } from '../../../standin/login.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { IdleAwardsPreview } from './IdleAwardsPreview.ts';
import { IdleAwardsView } from './IdleAwardsView.ts';

const REFRESH = 3523;
const PLAYER = { player: { level: 6 }, levels: { passed: 5 }, bag: { 1: '100' } };

async function open() {
  App.ViewMgr.open(IdleAwardsView);
  await advance(500);
  return App.ViewMgr.getOpenView(IdleAwardsView)!;
}

test('the list is asked for anew once in each minute of idle time, and no more when the chest is full', async () => {
  await login(PLAYER);
  await open();
  const asked = vi.spyOn(user.levels, 'execute').mockResolvedValue();
  const refreshesFrom = async (t: number) => {
    asked.mockClear();
    user.levels.updateObject({ t, l: 7200 });
    await advance(60_000);
    return asked.mock.calls.filter(([opcode]) => opcode === REFRESH).length;
  };
  expect([await refreshesFrom(600), await refreshesFrom(7200)]).toEqual([1, 0]);
});

test('on a slow line the player sees that the list is on its way, and then whether there is anything to take', async () => {
  const { world } = await login(PLAYER);
  world.faults.late = 3000;
  const view = await open();
  await advance(1000);
  expect([isAwaited(view.wellAwards), view.labEmpty.visible, view.btnEarn.isOff]).toEqual([true, false, true]);
  await advance(2000);
  expect([isAwaited(view.wellAwards), view.labEmpty.visible, view.btnEarn.isOff]).toEqual([false, true, true]);
  user.levels.updateIdleAwards([{ k: 2, v: 60 }]);
  await advance(100);
  expect([view.labEmpty.visible, view.btnEarn.isOff]).toEqual([false, false]);
  // who has taken it all, and comes back later
  user.levels.updateIdleAwards([]);
  App.ViewMgr.closeView(view);
  user.levels.updateObject({ t: 300, l: 7200 });
  const later = await open();
  await advance(1000);
  expect([isAwaited(later.wellAwards), later.labEmpty.visible, later.btnEarn.isOff]).toEqual([true, false, false]);
});

test('who has closed what an award tells can tap it again, while the seconds go by', async () => {
  await login(PLAYER);
  const view = await open();
  // between two refreshes
  user.levels.updateObject({ t: 610, l: 7200 });
  user.levels.updateIdleAwards([{ k: 1001, v: 60 }]);
  await advance(1000);
  const [row] = view.grpList.children as Container[];
  const at = row.children[0].toStage(50, 50);
  const isOpen = [];
  for (let taps = 0; taps < 3; taps++) {
    tap(at);
    await advance(1100);
    isOpen.push(viewOf('BagItemDetailView') !== undefined);
  }
  expect(isOpen).toEqual([true, false, true]);
});

test('a quick income is free at first, then has its price', async () => {
  await login(PLAYER);
  const view = await open();
  const shown = () => [view.labFree.visible, view.labSurCount.text];
  expect(shown()).toEqual([true, '']);
  tap(view.btn2h);
  await advance(500);
  expect(shown()).toEqual([false, i18n(818, 2, 2)]);
});

test('tickets are used one after the other without a window between them; whoever taps on pays no diamonds', async () => {
  const { role } = await login({ ...PLAYER, bag: { 1: '500', 1041: '3' } });
  const { btn2h } = await open();
  tap(btn2h);
  await advance(1100);
  const at = btn2h.toStage(btn2h.width / 2, btn2h.height / 2);
  for (let taps = 0; taps < 6; taps++) {
    tap(at);
    await advance(600);
  }
  expect([role.parts.bag[1041], role.parts.bag[1]]).toEqual(['0', '500']);
});

test('a victory tells by how much the income grows, from what came in before to what comes in now', async () => {
  const { until } = await login({ ...PLAYER, levels: { passed: 11, wave: wavesOf(12).length - 1 } });
  const goldNow = async () => {
    const view = await open();
    const [gold] = view.grpIncome.children as CostLabItemRenderer[];
    const { text } = gold.txt2;
    App.ViewMgr.closeView(view);
    return text;
  };
  const before = await goldNow();
  await until(user.levels.toNextBattle('1:1.00|1:0.00,1:10'));
  await until(loadView('BattleResultWinView'));
  void openView('BattleResultWinView', {} as never);
  await advance(1000);
  const [row] = viewOf('BattleResultWinView')!.grpGet.children as any[];
  expect([row.labOldGet.text, row.labNewGet.text]).toEqual([before, await goldNow()]);
  expect(before).not.toBe(await goldNow());
});

test('the preview tells what the next level brings, and nothing of a next one after the last', async () => {
  await login({ ...PLAYER, levels: { passed: 299 } });
  const text = async () => {
    App.ViewMgr.open(IdleAwardsPreview);
    await advance(500);
    const view = App.ViewMgr.getOpenView(IdleAwardsPreview)!;
    App.ViewMgr.closeView(view);
    return view.labPreview.text;
  };
  const texts = [await text()];
  user.levels.updateObject({ oid: 300 });
  texts.push(await text());
  expect(texts).toEqual(['通过 第 300 关 后，将获得以下挂机收益', i18n(811)]);
});
