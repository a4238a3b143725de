import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { push } from '../../../standin/game/game.ts';
import type { World } from '../../../standin/game/World.ts';
import type { PublisherSdk } from '../../../standin/hosts/PublisherSdk.ts';
import { enter, login } from '../../../standin/login.ts';
import { table } from '../../../standin/tables.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { page } from '../../boot/HostPage.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { untilAnswered } from '../../boot/hosts/untilAnswered.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { resetAll } from '../../engine/reset.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { beginErrand } from '../../framework/place.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { RechargeTabType } from './RechargeDefine.ts';

afterEach(() => void vi.unstubAllGlobals());

test('an order goes to the host as it is; the goods come with the push, and counts with them', async () => {
  const { role, world } = await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay');
  const told = vi.spyOn(ItemUtils, 'showDrawn');
  services.recharge.rechargeReqId(1);
  await advance(100);
  // doubled the first time, and told once
  expect(told.mock.calls).toEqual([[[{ k: 1, v: '120' }]]]);
  expect(pay.mock.calls[0][0]).toMatchObject({ money: 6, orderName: '60 钻石', roleId: role.id });
  expect([services.recharge.getisFirstCharge(1), services.recharge.getisFirstCharge(2)]).toEqual([true, false]);
  expect([user.resource.diamond, user.userVip.vipLevel]).toEqual(['120', 2]);
  push(role, 2091, { ob: [] });
  await advance(50);
  expect(services.recharge.getisFirstCharge(1)).toBe(true);
  push(role, 2091, { ob: [], rs: { 7: 0 } });
  await advance(50);
  expect([1, 7].map((pid) => services.recharge.getisFirstCharge(pid))).toEqual([false, false]);

  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  world.faults.refuse.set(2093, 503);
  services.recharge.rechargeReqId(1);
  await advance(100);
  user.rechargeModel.getRechGoldRes({ s: 1 });
  expect([pay.mock.calls.length, tip.mock.lastCall]).toEqual([1, [expect.stringContaining('下单')]]);
});

test('a price that lies below what was bought isn\'t paid by who taps on at 确定', async () => {
  await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay');
  await loadView('GetArticleView');
  const offer = LayerMgr.getLayer(Layer.UI_Main)!.addChild(Object.assign(new Group(), { y: 900, width: 720, height: 300 }));
  offer.addComponent(Click).trigger = () => services.recharge.buyOffer(1);
  ItemUtils.showDrawn([{ k: 1, v: '120' }, { k: 1013, v: '1' }]);
  await advance(1500);
  const { btnClose } = viewOf('GetArticleView')!;
  const place = btnClose.toStage(btnClose.width / 2, btnClose.height / 2);
  for (const [taps, ms, paid] of [[5, 600, 0], [1, 1100, 0], [1, 500, 1]]) {
    for (let left = taps; left; left--) {
      tap(place);
      await advance(ms);
    }
    expect([viewOf('GetArticleView'), pay.mock.calls.length]).toEqual([undefined, paid]);
  }
});

test('a price that the player hasn\'t read is asked for first, and paid only by who agrees', async () => {
  const { until } = await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay');
  // the server's price has risen since the button was drawn
  await until(openView('RechargeView'));
  await advance(300);
  const row = table('recharge_base')[1];
  const old = row.price;
  row.price = 12;
  onTestFinished(() => void (row.price = old));
  for (const answer of ['noBtn', 'yesBtn'] as const) {
    tap(rowsIn(viewOf('RechargeView')!)[0].buyBtn);
    await until(loadView('CommonTipView'));
    await advance(500);
    const question = viewOf('CommonTipView')!;
    expect([pay.mock.calls.length, question.tipLb.text]).toEqual([0, expect.stringContaining('¥12')]);
    tap(question[answer]);
    await advance(500);
  }
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a double tap, however slow, orders once; who has looked orders again', async () => {
  const { until } = await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay');
  await until(openView('RechargeView'));
  await advance(1000);
  const { buyBtn } = rowsIn(viewOf('RechargeView')!)[0];
  const place = buyBtn.toStage(buyBtn.width / 2, buyBtn.height / 2);
  const orders = [];
  for (const pause of [450, 2500]) {
    tap(place);
    await advance(pause);
    orders.push(pay.mock.calls.length);
  }
  closeView('GetArticleView');
  tap(buyBtn);
  await advance(300);
  expect([...orders, pay.mock.calls.length]).toEqual([1, 1, 2]);
});

test('who gives up a payment reads that they have bought nothing, and can try again', async () => {
  const { role } = await login({}, { host: 'h5' });
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const { pay } = (page.QvSdk as PublisherSdk).replies;
  pay.ret = 'CANCEL';
  void services.recharge.rechargeReqId(1);
  await advance(100);
  expect([role.parts.bag[1], tip.mock.calls]).toEqual([undefined, [['支付未完成']]]);
  pay.ret = 'SUCCESS';
  void services.recharge.rechargeReqId(1);
  await advance(100);
  expect([role.parts.bag[1], tip.mock.calls.length]).toEqual(['120', 1]);
});

/** What becomes of the game while the player pays in the host's window. */
const losses: Record<string, (world: World) => Promise<unknown>> = {
  async 'the line was lost'(world) {
    world.comeBack();
    await advance(8000);
  },
  async 'the phone ended the game'(world) {
    resetAll();
    world.comeBack();
    await enter({ world, host: 'h5' });
  },
};
const keepsData = () => {
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key), setItem: (key: string, value: string) => kept.set(key, value), removeItem: (key: string) => kept.delete(key),
  });
};
test.each(Object.entries(losses))('who has paid while %s reads once that the goods have come', async (_what, goOn) => {
  keepsData();
  const { role, world } = await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay').mockResolvedValue();
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const told = () => tip.mock.calls.filter(([text]) => text?.includes('到账')).flat();
  const relogin = async () => {
    world.goAway();
    await advance(100);
    await goOn(world);
    await advance(2000);
  };
  // the third one is given up, the fourth arrives at once
  for (const pid of [1, 2, 3, 4]) {
    void services.recharge.rechargeReqId(pid);
    await advance(100);
  }
  const paid = (call: number) => runCommand(world, '/paid', JSON.stringify({ order: pay.mock.calls[call][0].orderId }));
  paid(3);
  await advance(100);
  await relogin();
  expect(told()).toEqual([]);
  world.goAway();
  paid(0);
  paid(1);
  await relogin();
  await relogin();
  expect(told()).toEqual(['您购买的「60 钻石」已到账', '您购买的「300 钻石」已到账']);
  expect(user.resource.diamond).toBe(role.parts.bag[1]);
});

test('no payment opens over what players have turned to before the order has come', async () => {
  const { world } = await login({ levels: { passed: 20 } }, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay').mockResolvedValue();
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  services.recharge.jumpToView();
  await advance(1500);
  world.faults.late = 2000;
  beginErrand();
  void services.recharge.rechargeReqId(1);
  await advance(700);
  closeView('RechargeMainView');
  await advance(3000);
  expect([pay.mock.calls.length, tip.mock.lastCall?.[0]]).toEqual([0, '支付未完成']);
});

test('whoever does something else on the page meanwhile pays all the same, for what they have ordered last', async () => {
  const { world } = await login({ levels: { passed: 20 } }, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay').mockResolvedValue();
  services.recharge.jumpToView();
  await advance(1500);
  world.faults.late = 1000;
  const [first, second] = rowsIn(viewOf('RechargeView')!);
  for (const { buyBtn } of [first, second]) {
    tap(buyBtn);
    await advance(500);
  }
  beginErrand();
  void user.rechargeModel.loadData();
  await advance(3000);
  expect(pay.mock.calls.map(([{ money }]) => Number(money))).toEqual([Number(second.data.p)]);
});

test('who waits for what they have paid reads that it is on its way', async () => {
  keepsData();
  const { role, world } = await login({}, { host: 'h5' });
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const pay = vi.spyOn(platform, 'pay').mockImplementation(async () => EventMgr.inst.event(MainEvent.PAY_RESULT, 'SUCCESS'));
  const told = async (takes: number) => {
    void services.recharge.rechargeReqId(1);
    await advance(takes);
    runCommand(world, '/paid', JSON.stringify({ order: pay.mock.lastCall![0].orderId }));
    await advance(3000);
    return tip.mock.calls.flat();
  };
  expect(await told(500)).toEqual([]);
  expect(await told(3000)).toEqual(['支付成功，商品稍后到账']);
  expect(role.parts.bag[1]).toBe('180');
});

test('impatient taps order once, also where the host never answers', async () => {
  const { until, world } = await login({}, { host: 'h5' });
  const pay = vi.spyOn(platform, 'pay').mockImplementation(() => untilAnswered(() => {}));
  await until(openView('RechargeView'));
  await advance(300);
  const { buyBtn } = rowsIn(viewOf('RechargeView')!)[0];
  world.faults.late = 200;
  for (const apart of [100, 250, 1000, 1500, 3000]) {
    tap(buyBtn);
    await advance(apart);
  }
  expect(pay).toHaveBeenCalledTimes(1);
  tap(buyBtn);
  await advance(500);
  expect(pay).toHaveBeenCalledTimes(2);
});

test.each([['late opens its payment', 1], ['not at all opens none: players read that, and can try again', 0]])('an order that comes %s', async (_what, paid) => {
  const { until, world } = await login({}, { host: 'h5' });
  // what an army reports would tell at once that the order's reply is lost
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  const pay = vi.spyOn(platform, 'pay').mockResolvedValue();
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  await until(openView('RechargeView'));
  await advance(300);
  const { buyBtn } = rowsIn(viewOf('RechargeView')!)[0];
  if (paid) world.faults.late = 5500;
  else world.faults.silent.add(2093);
  tap(buyBtn);
  await advance(5200);
  expect(tip).toHaveBeenCalledWith(expect.stringContaining('网络'));
  world.faults.clear();
  // also the second in which players read what became of it
  await advance(2500);
  expect([pay.mock.calls.length, tip.mock.calls.filter(([text]) => text?.includes('没有扣款')).length]).toEqual([paid, 1 - paid]);
  // when that was read
  await advance(1000);
  tap(buyBtn);
  await advance(300);
  expect(pay).toHaveBeenCalledTimes(paid + 1);
});

test('offers take gift coins when they may and there are enough', async () => {
  await login({ bag: { 21: '6' } });
  const { recharge } = services;
  const row = TableReader.row('recharge_base', 1)!;
  expect(recharge.priceOf(1)).toEqual({ money: 6 });
  Object.assign(row, { ifgiftcoin: 1 });
  expect([recharge.priceOf(1), recharge.isForCoins(1)]).toEqual([{ k: 21, v: 6 }, true]);
  Object.assign(row, { price: 7 });
  expect(recharge.priceOf(1)).toEqual({ money: 7 });
});

test('two taps on the way there in one frame open the window once, with the second tab', async () => {
  await login({ levels: { passed: 100 } });
  await loadView('RechargeMainView');
  services.recharge.jumpToView();
  services.recharge.jumpToView(RechargeTabType.GIFTCION);
  // the page's code comes in its own time
  while (!viewOf('GiftCoinView')) await tick();
  await advance(500);
  expect([viewOf('RechargeMainView')?.parent !== undefined, viewOf('GiftCoinView')?.parent !== undefined]).toEqual([true, true]);
});
