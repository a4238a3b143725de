import { expect, test, vi } from 'vitest';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { closeView } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
import type { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { login } from '../../../standin/login.ts';
import { MoraleRestoreView } from './MoraleRestoreView.ts';
import { MoraleRetrieveView } from './MoraleRetrieveView.ts';

async function open<T extends PopupView>(type: ViewClass<T>): Promise<T> {
  App.ViewMgr.open(type);
  await advance(500);
  return App.ViewMgr.getOpenView(type)!;
}

test('lost morale is found once for nothing, once for money, then no more', async () => {
  const { role } = await login({ levels: { passed: 5, morale: 60, lost: 20 }, bag: { 1: '100' } });
  const view = await open(MoraleRetrieveView);
  const shown = () => [view.freeTxt, view.btn1, view.hasGetImg1].map(({ visible }) => visible);
  const seen = [shown()];
  for (let way = 0; way < 2; way++) {
    tap(view.btn1);
    await advance(500);
    closeView('GetArticleView');
    await advance(400);
    seen.push(shown());
  }
  expect(seen).toEqual([[true, true, false], [false, true, false], [false, false, true]]);
  expect([role.parts.bag[1], role.parts.bag[1031], view.labDes1.text]).toEqual(['60', '8', i18n(104)]);
});

test('without lost morale there is nothing to find', async () => {
  await login({ levels: { passed: 5 } });
  const { btn1, labDes1 } = await open(MoraleRetrieveView);
  expect([btn1.label, btn1.touchEnabled, labDes1.text]).toEqual([i18n(105), false, i18n(104)]);
});

test('a raid that morale is too low for is not asked for', async () => {
  await login({ player: { level: 8 }, levels: { passed: 7, morale: 10 } });
  const asked = vi.spyOn(user.levels, 'requestRestore');
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const view = await open(MoraleRestoreView);
  expect([view.maxMin.getInput(), view.maxMin.max, view.btnSure.isOff]).toEqual([1, 1, true]);
  tap(view.btnSure);
  await advance(100);
  expect([asked.mock.calls.length, tips.mock.calls]).toEqual([0, [[i18n(102)]]]);
  tips.mockRestore();
});

test('who spends morale reads what the army loses by it', async () => {
  await login({ player: { level: 8 }, levels: { passed: 7, morale: 100 } });
  const view = await open(MoraleRestoreView);
  const told = () => [view.labT5.text, view.labT5.textFlow!.some(({ style }) => style?.textColor === TextColor.RED)];
  expect(told()).toEqual(['部队攻击 120% → 110%　生命 120% → 110%', true]);
});
