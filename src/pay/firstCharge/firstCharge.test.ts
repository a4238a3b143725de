import { expect, test, vi } from 'vitest';
import { refresh } from '../../../standin/game/activities.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { advance, tap } from '../../engine/testing.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';

const OFFER = 10002;

test('the offer shows itself when the server says so, and sells once', async () => {
  const { role, world } = await login({ levels: { passed: 1 }, bag: { 21: '12' } });
  await loadView('FirstChargeView');
  pass(world, { seconds: 1 });
  const { firstCharge } = services;
  expect(firstCharge.isRed).toBe(1);
  refresh(role, OFFER, { fs: 0 });
  await advance(100);
  expect(viewOf('FirstChargeView')).toBe(undefined);
  refresh(role, OFFER, { fs: 1 });
  pauseBegins();
  await advance(1700);
  const view = viewOf('FirstChargeView')!;
  expect([firstCharge.isRed, view.leftBtn.visible, view.rightBtn.visible, view.showBtn.visible]).toEqual([0, false, true, true]);
  // a tap that comes sooner was meant for what the offer covers
  await advance(500);
  for (let i = 0; i < 4; i++) tap(view.rightBtn);
  await advance(100);
  // no demonstration shows the last one
  expect([view.curIndex, view.leftBtn.visible, view.rightBtn.visible, view.showBtn.visible]).toEqual([2, true, false, false]);
  // there are enough gift coins
  expect([view.chargeBtn.visible, view.btnCoinCost.visible]).toEqual([false, true]);
  tap(view.btnCoinCost);
  await advance(200);
  expect([user.bag.getCount(21), user.hero.getHero(21007) !== undefined, firstCharge.getModel().data!.b]).toEqual(['6', true, 1]);
  // the hero of the offer shows himself
  closeView('RecruitResultPopView');
  await advance(400);
  closeView('GetArticleView');
  tap(view.btnCoinCost);
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  pass(world, { seconds: 1 });
  await advance(200);
  // once it is bought, there is no offer any more, and nobody is told that it was taken away
  expect(tips).not.toHaveBeenCalled();
  expect([user.bag.getCount(21), viewOf('FirstChargeView'), firstCharge.isExist()]).toEqual(['6', undefined, false]);
  route(20024);
  await advance(100);
  expect(viewOf('FirstChargeView')).toBe(undefined);
});

test('who taps the offer away twice opens nothing below it', async () => {
  const { until } = await login({ levels: { passed: 1 } });
  await until(openView('FirstChargeView'));
  await advance(500);
  const { closeBtn } = viewOf('FirstChargeView')!;
  const cross = closeBtn.toStage(closeBtn.width / 2, closeBtn.height / 2);
  const opened = vi.fn();
  const below = LayerMgr.getLayer(Layer.UI_Main)!.addChild(Object.assign(new Rect(), { width: 720, height: 1280 }));
  below.addComponent(Click).trigger = opened;
  await advance(500);
  tap(closeBtn);
  await advance(300);
  expect(viewOf('FirstChargeView')).toBe(undefined);
  tap(cross);
  expect(opened).not.toHaveBeenCalled();
  await advance(800);
  tap(cross);
  expect(opened).toHaveBeenCalled();
});
