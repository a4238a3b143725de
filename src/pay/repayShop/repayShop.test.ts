import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import type { BuyItemArgs } from '../../ui/popups/CommonBuyItemView.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { EveryDayLimitBuyView } from './daily/EveryDayLimitBuyView.ts';
import { isClaimable, RepayRewardKind } from './luxury/LuxuryFundModel.ts';
import type { LuxuryFundView } from './luxury/LuxuryFundView.ts';

const Shop = { daily: 40, single: 41, fund: 49, order: 59, repay: 63, limited: 64 } as const;

const tabs = () => services.repayShop.entries().map(({ openId }) => openId);
const page = () => viewOf('RepayShopMainView')!.getTransaction().getFragment(services.repayShop.section!);
const open = async (id: number) => {
  await Promise.all((['RepayShopMainView', 'EveryDayLimitBuyView', 'SingleRepayView'] as const).map(loadView));
  route(id);
  await advance(500);
};
const switchRecharge = (isOn: boolean) => {
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => isOn || id !== FunctionID.RECHARGE);
  EventMgr.inst.event(MainEvent.RECHARGE);
};

test('the hub shows what is open; where nothing can be bought it goes, and comes back with that', async () => {
  await login({ levels: { passed: 9 } });
  const { repayShop } = services;
  expect([tabs(), repayShop.isShow]).toEqual([[Shop.fund, Shop.daily, Shop.repay, Shop.single, Shop.limited, Shop.order], true]);
  await open(3504);
  expect([repayShop.section, page()?.visible]).toEqual([Shop.single, true]);
  // another one begins or ends
  viewOf('RepayShopMainView')!.updateActivities(repayShop.section);
  await advance(200);
  expect(page()?.visible).toBe(true);
  switchRecharge(false);
  await advance(200);
  expect([tabs(), repayShop.section, repayShop.isShow, repayShop.repayShopAllReds]).toEqual([[Shop.daily, Shop.order], Shop.daily, false, false]);
  switchRecharge(true);
  expect([tabs().length, repayShop.isShow]).toEqual([6, true]);
});

test('the goods of the day can be bought as often as their limit says, and are new at midnight', async () => {
  const { world, role, until } = await login({ levels: { passed: 5 }, bag: { 1: '5000', 2: '500000' } });
  await open(3503);
  const asked = vi.spyOn(CommonUtils, 'showBuyItem').mockImplementation(() => {});
  const tip = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  const { grpShop } = page() as EveryDayLimitBuyView;
  const goods = () => services.everyDayLimBuy.shopDatas;
  const [{ confData: { id, limitnum, item } }] = goods();
  expect([goods().length, services.repayShop.getReddot(Shop.daily)]).toEqual([9, false]);
  tap(rowsIn(grpShop)[0].btn);
  const order = asked.mock.lastCall![0] as BuyItemArgs;
  const [thing, amount] = item.split(':').map(Number);
  expect([asked.mock.calls.length, order.itemId, order.maxCount]).toEqual([1, thing, limitnum]);
  await until(order.buyCallFunc!(limitnum) as Promise<void>);
  await advance(200);
  expect([goods()[0].remaBuyNum, role.parts.bag[thing]]).toEqual([0, String(amount * limitnum)]);
  closeView('GetArticleView');
  await advance(300);
  tap(rowsIn(grpShop)[0]);
  expect([asked.mock.calls.length, tip.mock.lastCall]).toEqual([1, [570]]);
  await expect(until(user.everyDayLimBuy.reqBuyShop(id, 1))).rejects.toMatchObject({ state: 1203 });

  // the page shows: no dot; closed, the next day brings one
  pass(world, { days: 1 });
  await advance(200);
  expect([goods().every(({ remaBuyNum, confData }) => remaBuyNum === confData.limitnum), services.everyDayLimBuy.reddot]).toEqual([true, false]);
  viewOf('RepayShopMainView')!.closeWidget();
  pass(world, { days: 1 });
  await advance(200);
  expect(services.repayShop.repayShopAllReds).toBe(true);
  await open(3503);
  expect(services.repayShop.getReddot(Shop.daily)).toBe(false);
  await drill(world, 4572, () => user.everyDayLimBuy.reqBuyShop(goods()[0].confData.id, 1));
});

test('a fund pays as the player comes further, and all at once to who buys it later', async () => {
  const { world, until, role } = await login({ levels: { passed: 35 }, bag: { 1: '0' } }, { host: 'h5' });
  const fund = () => user.luxuryFund.luxuListDatas[0];
  const states = () => fund().rewards.map(({ state1, state2 }) => [state1, state2]);
  await Promise.all([loadView('LuxuryCondTipView'), loadView('RepayShopMainView'), loadView('LuxuryFundView')]);
  expect([states().slice(0, 4), services.repayShop.getReddot(Shop.fund)]).toEqual([[[1, 4], [1, 4], [1, 4], [0, 0]], true]);
  await until(user.luxuryFund.reqReceAward(1, 10, RepayRewardKind.WELFARE));
  await expect(until(user.luxuryFund.reqReceAward(1, 10, RepayRewardKind.LUXURY))).rejects.toMatchObject({ state: 1001 });
  await until(services.recharge.rechargeReqId(3501));
  await advance(300);
  expect([fund().isBought, states()[0], states()[1], states()[3]]).toEqual([true, [2, 1], [1, 1], [0, 0]]);
  await until(user.luxuryFund.reqReceAllAward(1));
  expect([fund().rewards.some(isClaimable), role.parts.bag[1]]).toEqual([false, '1050']);
  // the next ones come due one after the other
  role.parts.levels.passed = 100;
  const due = [50, 75, 100];
  await drill(world, 4577, () => user.luxuryFund.reqReceAward(1, due.shift()!, RepayRewardKind.WELFARE));
});

test('on a slow line the rewards of two funds are claimed one after the other', async () => {
  const { world } = await login({ levels: { passed: 300 } });
  await Promise.all([loadView('RepayShopMainView'), loadView('LuxuryFundView')]);
  await open(3502);
  const { btnAllRece, tabStage } = page() as LuxuryFundView;
  const claimed = vi.spyOn(user.luxuryFund, 'reqReceAllAward');
  world.faults.late = 3000;
  for (const stage of [0, 1]) {
    tabStage.onButtonClick(stage);
    await advance(1000);
    tap(btnAllRece);
  }
  expect(claimed.mock.calls).toEqual([[1], [2]]);
  await advance(4000);
});

test('what waits in a fund is told once, and leads to it', async () => {
  const { role } = await login({ levels: { passed: 20 } });
  await Promise.all([loadView('LuxuryCondTipView'), loadView('RepayShopMainView'), loadView('LuxuryFundView')]);
  // the player comes further while the notice waits, and while the server is told of it
  const ask = socket.fetch.bind(socket) as (...asked: unknown[]) => Promise<never>;
  const fetch = vi.spyOn(socket, 'fetch').mockImplementation((...asked) => {
    user.luxuryFund.updateLuxuDatas();
    return ask(...asked);
  });
  user.luxuryFund.updateLuxuDatas();
  user.luxuryFund.updateLuxuDatas();
  await advance(4000);
  // never over a battlefield
  pauseBegins();
  await advance(2500);
  expect(viewOf('LuxuryCondTipView')).toBeUndefined();
  services.home.openBase();
  await advance(5000);
  const notice = viewOf('LuxuryCondTipView')!;
  expect(role.parts.luxuryFund.hs).toEqual(['1600']);
  // one hint at a time
  const { medalTipsGrp } = viewOf('HomeHeadView')!;
  expect(medalTipsGrp.visible).toBe(false);
  tap(notice.btnGo);
  await advance(500);
  expect(medalTipsGrp.visible).toBe(true);
  expect([services.repayShop.section, viewOf('LuxuryCondTipView')]).toEqual([Shop.fund, undefined]);
  user.luxuryFund.updateLuxuDatas();
  await advance(4000);
  expect([viewOf('LuxuryCondTipView'), fetch.mock.calls.filter(([opcode]) => opcode === 4576).length]).toEqual([undefined, 1]);
  fetch.mockRestore();
  // it makes room for what the player opens, and for victories and defeats
  viewOf('RepayShopMainView')!.closeWidget();
  App.SceneMgr.runScene(SceneId.IDLE);
  await advance(500);
  await openView('LuxuryCondTipView', { confK: 1, sumNum: 5 });
  await advance(1000);
  expect([viewOf('LuxuryCondTipView') !== undefined, services.idle.showEnable]).toEqual([true, true]);
  await openView('RepayShopMainView');
  await advance(1000);
  expect(viewOf('LuxuryCondTipView')).toBeUndefined();
});

test('each payment counts in all ladders once, and its rewards come by mail', async () => {
  const { world, until, role } = await login({ levels: { passed: 9 }, bag: { 21: '0' } }, { host: 'h5' });
  const mails = () => role.parts.mail.list.map(({ t }: { t?: string }) => t).filter(Boolean);
  const left = () => user.sinRepay.sinRepayDatas.map(({ remaBuyNum }) => remaBuyNum);
  expect(left()).toEqual([1, 1, 2, 2, 3, 0]);
  await until(services.recharge.rechargeReqId(52));
  await advance(300);
  const { superRepay, limitRechar } = user;
  expect([superRepay.tr, superRepay.wr, superRepay.dg, superRepay.wg, limitRechar.hadRecharNum]).toEqual([30, 30, [1, 2], [11], 30]);
  expect([left(), mails()]).toEqual([[1, 0, 2, 2, 3, 0], ['单笔返利', '超级返利', '超级返利', '超级返利', '限时充值', '限时充值']]);
  // reached steps go last
  expect(limitRechar.limitRecharDatas.map(({ id }) => id)).toEqual([3, 4, 5, 6, 7, 1, 2]);
  // paid with coins that were counted when they were bought
  await until(services.recharge.buyGiftCion(41));
  await advance(300);
  expect(superRepay.tr).toBe(30);
  pass(world, { days: 7 });
  await advance(300);
  expect([superRepay.tr, superRepay.wr, superRepay.wg, limitRechar.hadRecharNum, services.repayShop.getReddot(Shop.repay)]).toEqual([0, 0, [], 0, true]);
  expect(user.sinRepay.sinRepayDatas.map(({ confData }) => confData.id)).toEqual([201, 202, 203, 204, 205]);
});
