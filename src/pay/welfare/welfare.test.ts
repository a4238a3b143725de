import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { World } from '../../../standin/game/World.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { askedHere } from '../../core/attention.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { wallTime } from '../../engine/loop.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { DailyWelfareView } from './daily/DailyWelfareView.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { CoinSupplyView } from '../coinSupply/CoinSupplyView.ts';
import { SignRewardState } from './sign/DailySignConfig.ts';
import { WelfareViewModel } from './WelfareViewModel.ts';

const COINS = 22;
const GIFTS = 27;
const SIGN = 39;

test('the hub shows what is open, follows the host, and goes where a place leads', async () => {
  await login({ levels: { passed: 4 } });
  const { welfare } = services;
  const tabs = () => welfare.getOpenWelfareList().map(({ openId }) => openId);
  expect([tabs(), welfare.getAllReds()]).toEqual([[COINS, SIGN, GIFTS], true]);
  await Promise.all((['WelfarePanelView', 'CoinSupplyView', 'DailyWelfareView', 'DailySignView'] as const).map(loadView));
  route(801);
  await advance(200);
  expect(WelfareViewModel.getInst().section).toBe(COINS);
  route(3603);
  await advance(200);
  expect(WelfareViewModel.getInst().section).toBe(GIFTS);
  const page = () => viewOf('WelfarePanelView')!.getTransaction().getFragment(WelfareViewModel.getInst().section!);
  for (const id of [SIGN, COINS]) {
    const isHere = askedHere();
    welfare.openWelfareView(id);
    await advance(400);
    expect([WelfareViewModel.getInst().section, page()?.visible, isHere()]).toEqual([id, true, false]);
  }
  // one that isn't in the strip shows the first
  viewOf('WelfarePanelView')!.updateActivities(100);
  expect(WelfareViewModel.getInst().section).toBe(COINS);
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id !== FunctionID.MONTH_SIGN);
  EventMgr.inst.event(MainEvent.RECHARGE);
  expect(tabs()).toEqual([COINS, GIFTS]);
  viewOf('WelfarePanelView')!.closeWidget();
  expect(WelfareViewModel.getInst().section).toBe(undefined);
});

test('gold comes free once a day, then for diamonds, as often as the VIP level allows', async () => {
  const world = new World({ now: wallTime, random: () => 0.99 });
  await login({ levels: { passed: 5 }, bag: { 1: '1000', 2: '0' }, player: { vip: 2 } }, { world });
  const { coinSupply } = services;
  const each = Number(coinSupply.coinAwardsVo!.goldawards.split(':')[1]);
  const tip = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  const take = async (count: number) => {
    coinSupply.coinSupply(count);
    await advance(100);
    return [user.resource.diamond, Number(user.resource.gold) / each, coinSupply.totalHasNum];
  };
  expect([coinSupply.numTotal, coinSupply.isRed]).toEqual([11, true]);
  await Promise.all((['WelfarePanelView', 'CoinSupplyView'] as const).map(loadView));
  route(801);
  await advance(500);
  const { freeBtn, tweenGrp, tenBtn, tenCostGrp } = viewOf('WelfarePanelView')!.getTransaction().getFragment(COINS) as CoinSupplyView;
  // tapped twice, it doesn't go on for diamonds
  tap(freeBtn);
  tap(freeBtn);
  await advance(100);
  // nor does a tap that comes in the very moment in which the last free one is gone
  void freeBtn.getComponent(Click)!.trigger!({} as never);
  await advance(100);
  expect(tweenGrp.children.length).toBe(1);
  expect([user.resource.diamond, Number(user.resource.gold) / each, coinSupply.totalHasNum]).toEqual(['1000', 1, 10]);
  expect([coinSupply.freeHasNum, coinSupply.isRed]).toEqual([0, false]);
  expect(await take(3)).toEqual(['940', 4, 7]);
  const [price] = tenCostGrp.children as [CostLabItemRenderer];
  expect([tenBtn.label, price.txt2.text]).toEqual(['补给 7 次', '140']);
  await take(8);
  expect(tip.mock.lastCall).toEqual([857]);
  expect(await take(7)).toEqual(['800', 11, 0]);
  await take(1);
  expect(tip.mock.lastCall).toEqual([853]);
  pass(world, { days: 1 });
  await advance(1200);
  expect([coinSupply.totalHasNum, coinSupply.freeHasNum]).toEqual([11, 1]);
  // who leaves before the reply comes reads what it has brought
  const lines = vi.spyOn(ItemUtils, 'showRealyItemGet');
  closeView('WelfarePanelView');
  await take(1);
  expect(lines.mock.calls.map(([awards]) => awards.map(({ k }) => Number(k)))).toEqual([[2]]);
  await drill(world, 4303, () => user.coinSupply.coinSupply(1));
});

test('two gifts a day, one of them by VIP level', async () => {
  const { world, until } = await login({ levels: { passed: 5 }, player: { vip: 3 }, bag: { 1: '0' } });
  const { dailyWelfare } = services;
  expect(dailyWelfare.ReardData.map(({ lv }) => lv)).toEqual([0, 3, 4]);
  await until(user.dailyWelfare.getWelfareReq());
  expect([user.dailyWelfare.dg, user.dailyWelfare.vdg, dailyWelfare.isRed]).toEqual([1, 0, true]);
  await Promise.all((['WelfarePanelView', 'DailyWelfareView'] as const).map(loadView));
  route(3603);
  await advance(500);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(GIFTS) as DailyWelfareView;
  tap(page.onekeyBtn);
  await advance(100);
  expect([user.resource.diamond, dailyWelfare.isRed]).toEqual(['30', false]);
  pass(world, { days: 1 });
  await advance(1200);
  expect(dailyWelfare.isRed).toBe(true);
});

test('days are signed, missed ones later: some free, some paid, and no more', async () => {
  const { world, role } = await login({ levels: { passed: 5 }, player: { vip: 3 }, bag: { 1: '1000' } });
  const { dailySign } = services;
  expect([user.dailysign.days, dailySign.stateOf(1)]).toEqual([1, SignRewardState.ISFINISH]);
  pass(world, { days: 9 });
  await advance(1200);
  const confirm = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(({ okCallBack }) => void okCallBack?.());
  const tip = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  const sign = async (which: number) => {
    dailySign.getRewardReq(which, dailySign.stateOf(which));
    await advance(100);
  };
  expect([user.dailysign.days, dailySign.red, dailySign.stateOf(11)]).toEqual([10, true, SignRewardState.NOFINISH]);
  await sign(10);
  expect([dailySign.stateOf(10), dailySign.ilg]).toEqual([SignRewardState.ISRECEIVE, 1]);
  await sign(1);
  expect([confirm.mock.calls.length, dailySign.rn]).toEqual([0, 1]);
  await sign(2);
  expect([confirm.mock.calls.length, dailySign.rn, dailySign.red]).toEqual([1, 2, true]);
  await sign(3);
  await sign(4);
  await sign(5);
  expect([dailySign.rn, tip.mock.lastCall]).toEqual([4, [383]]);
  dailySign.getSumReward(3);
  await advance(100);
  expect([user.dailysign.rewardtotals, dailySign.red]).toEqual([[3], false]);
  expect(role.parts.dailySign.signed).toEqual([10, 1, 2, 3, 4]);

  // the line is lost, and a day passes
  world.goAway();
  await advance(200);
  pass(world, { days: 1 });
  world.comeBack();
  await advance(15_000);
  expect(user.dailysign.days).toBe(11);
});

test('who signs one missed day right after the other is asked for the price that each has', async () => {
  const { world } = await login({ levels: { passed: 5 }, player: { vip: 3 }, bag: { 1: '1000' } });
  const { dailySign } = services;
  pass(world, { days: 9 });
  await advance(1200);
  const prices: number[] = [];
  vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(({ tipStr, okCallBack }) => {
    prices.push(Number(/\d+/.exec(tipStr!)![0]));
    void okCallBack!();
  });
  world.faults.late = 600;
  for (const day of [1, 2, 3]) {
    void dailySign.getRewardReq(day, SignRewardState.REGET);
    await advance(150);
  }
  await advance(2000);
  expect([dailySign.rn, prices]).toEqual([3, [2, 3].map((ordinal) => Number(dailySign.getCostItem(ordinal)!.v))]);
});

test('a gift that is tapped twice is claimed once', async () => {
  const { world } = await login({ levels: { passed: 5 } });
  await Promise.all((['WelfarePanelView', 'DailyWelfareView'] as const).map(loadView));
  route(3603);
  await advance(400);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(GIFTS) as DailyWelfareView;
  const { getBtn } = rowsIn(page)[0];
  const send = vi.spyOn(App.Socket, 'send');
  world.faults.late = 200;
  tap(getBtn);
  await advance(50);
  tap(getBtn);
  await advance(500);
  expect([user.dailyWelfare.dg, send.mock.calls.filter(([{ protoType }]) => protoType === 4452).length]).toEqual([1, 1]);
});
