import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CombineDrawView } from './CombineDrawView.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';
import { CombineGiftViewModel } from './CombineGiftViewModel.ts';
import { CombinePresentViewModel } from './CombinePresentViewModel.ts';
import { CombineRechargeViewModel } from './CombineRechargeViewModel.ts';
import { CombineShopViewModel } from './CombineShopViewModel.ts';
import { CombineSignViewModel } from './CombineSignViewModel.ts';

const OPEN = 20018;

const begin = async (id: number, past: Record<string, object> = {}) => {
  const game = await login(past);
  runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open', seconds: 600_000 }));
  await advance(1100);
  const nextDay = async () => {
    runCommand(game.world, '/clock', '{"days":1}');
    await advance(1100);
    runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open', seconds: 600_000 }));
    user.activity.models[id as 10053].notify();
  };
  return { ...game, nextDay };
};

test('one tier is bought, once, and brings something on each day from then on', async () => {
  const { until, nextDay } = await begin(10048, { bag: { 21: '40' } });
  const shown = CombineRechargeViewModel.getInst();
  expect([shown.isRed, shown.rechargeMaxVo?.idx, shown.getCanGet(1)]).toEqual([0, 3, false]);
  await until(services.recharge.buyOffer(5202));
  await advance(200);
  expect([shown.combineRechargeDataVo?.rid, shown.btnTabReds.map(({ redFlag }) => redFlag)]).toEqual([2, [true, false, false, false, false]]);
  await until(shown.getModel().getDayReward(1));
  await expect(until(shown.getModel().getDayReward(2))).rejects.toMatchObject({ state: 1001 });
  expect(shown.isRed).toBe(0);
  await nextDay();
  await until(openView('CombineRechargeView'));
  await advance(100);
  expect(viewOf('CombineRechargeView')!.tabView.currentIndex).toBe(1);
});

test('the window of the tiers closes with its own event, not with another', async () => {
  const { world } = await begin(10048);
  const end = async (id: number) => {
    runCommand(world, '/activity', JSON.stringify({ id, state: 'gone' }));
    await advance(1100);
    return viewOf('CombineRechargeView') !== undefined;
  };
  runCommand(world, '/activity', '{"id":10039,"state":"open"}');
  await openView('CombineRechargeView');
  await advance(1100);
  expect([await end(10039), await end(10048)]).toEqual([true, false]);
});

test('who has recharged enough today signs; the total brings presents', async () => {
  const { until, role } = await begin(10049);
  const shown = CombinePresentViewModel.getInst();
  expect(shown.isRed).toBe(0);
  tell(role, 'moneyPaid', { pid: 2, price: 30 });
  await advance(200);
  expect([shown.curDayRed, shown.rewardRed, shown.dayRewardRed]).toEqual([true, true, false]);
  await until(shown.getModel().sign());
  await until(shown.getModel().getReward(1));
  await expect(until(shown.getModel().sign())).rejects.toMatchObject({ state: 1203 });
  expect([shown.isRed, shown.days, shown.getShowList().map(({ idx }) => idx)]).toEqual([0, 1, [2, 3, 4, 1]]);
});

test('a missed day is made up for with one payment, after which the question has gone', async () => {
  const { nextDay } = await begin(10049);
  await nextDay();
  await nextDay();
  const pays = vi.spyOn(platform, 'pay');
  await openView('CombinePresentTipsView');
  await advance(1000);
  const { yesBtn } = viewOf('CombinePresentTipsView')!;
  const place = yesBtn.toStage(50, 30);
  for (let taps = 0; taps < 4; taps++) {
    tap(place);
    await advance(700);
  }
  expect([viewOf('CombinePresentTipsView') === undefined, pays.mock.calls.length]).toEqual([true, 1]);
});

test('each day that is played counts as signed, and brings points', async () => {
  const { until, world } = await begin(10050);
  const shown = CombineSignViewModel.getInst();
  expect([shown.dailySignDataVo?.d, shown.rewardShowList[0].canGet, shown.rewardShowList.at(-1)!.type]).toEqual([1, true, 2]);
  await until(shown.getModel().getReward(1));
  // what was reached can be taken after the end too
  runCommand(world, '/activity', '{"id":10050,"state":"closed"}');
  await until(shown.getModel().getPointBox(100));
  await expect(until(shown.getModel().getPointBox(200))).rejects.toMatchObject({ state: 1001 });
  expect(shown.isRed).toBe(0);
});

test('a draw keeps what it won until the light rests, and counts for the steps', async () => {
  const { until, role, world } = await begin(10051, { bag: { 1: '700' } });
  const shown = CombineDrawViewModel.getInst();
  await until(shown.draw(10));
  expect([shown.combineDrawDataVo?.n, role.parts.bag[1], shown.isShowRewardRed]).toEqual([10, '100', true]);
  expect(shown.getFinalIndex([{ k: 1022, v: 5 }])).toBe(5);
  expect(shown.getItemShowList()[0].value).toBe('2.0%');
  await until(shown.getModel().getReward(10));
  await expect(until(shown.getModel().getReward(30))).rejects.toMatchObject({ state: 1001 });
  // after the end nothing is paid, or asked for
  runCommand(world, '/activity', '{"id":10051,"state":"closed"}');
  await advance(1100);
  await until(shown.draw(1));
  expect([role.parts.bag[1], shown.isRed]).toEqual(['100', 0]);
});

test('a draw that is under way is not paid a second time', async () => {
  const { role } = await begin(10051, { bag: { 1: '700' } });
  route(OPEN, 10051);
  const page = () => viewOf('ActivityView')?.getTransaction().getFragment(10051) as CombineDrawView | undefined;
  while (!page()) await tick();
  await advance(300);
  tap(page()!.oneBtn);
  tap(page()!.oneBtn);
  await advance(500);
  expect([CombineDrawViewModel.getInst().combineDrawDataVo?.n, role.parts.bag[1]]).toEqual([1, '640']);
});

test('what was drawn opens no window over another one that players have opened meanwhile', async () => {
  const { until } = await begin(10051, { bag: { 1: '700' } });
  route(OPEN, 10051);
  const page = () => viewOf('ActivityView')?.getTransaction().getFragment(10051) as CombineDrawView | undefined;
  while (!page()) await tick();
  const opensAfterDraw = async (meanwhile?: () => Promise<unknown>) => {
    await advance(1000);
    tap(page()!.oneBtn);
    await advance(500);
    if (meanwhile) {
      tap({ x: 360, y: 1 });
      await until(meanwhile());
    }
    for (let i = 0; i < 100 && !viewOf('GetArticleView'); i++) await advance(100);
    const isOpen = viewOf('GetArticleView') !== undefined;
    closeView('GetArticleView');
    return isOpen;
  };
  expect([await opensAfterDraw(), await opensAfterDraw(() => openView('CombineDrawRewardView'))]).toEqual([true, false]);
});

test('goods with a place of their own stand there, and a level opens more', async () => {
  await begin(10052, { levels: { passed: 4 } });
  const list = CombineShopViewModel.getInst().shopShowList.map(({ index }) => index);
  expect([list[0], list.includes(10)]).toEqual([1, false]);
});

test('a refresh brings other goods', async () => {
  const { until } = await begin(10052, { levels: { passed: 30 } });
  const shop = CombineShopViewModel.getInst();
  const offered = () => shop.shopShowList.map(({ index }) => index).sort();
  const before = offered();
  await until(shop.refresh() as Promise<unknown>);
  expect(offered()).not.toEqual(before);
});

test('a list begins at its top again when its window comes back', async () => {
  await begin(10052);
  const open = async () => {
    await openView('CombineShopRewardView');
    await advance(300);
    const { itemGrp } = viewOf('CombineShopRewardView')!;
    // there is less room than the rewards need
    itemGrp.bottom = 600;
    await advance(50);
    return itemGrp.getComponent(ListBind)!.itemList;
  };
  const list = await open();
  list.setScrollV(100);
  expect(list.getScrollV()).toBeGreaterThan(0);
  closeView('CombineShopRewardView');
  await advance(300);
  expect((await open()).getScrollV()).toBe(0);
});

test('a gift pays out only once it is bought, and then reminds nobody to buy it', async () => {
  const { until } = await begin(10053, { bag: { 21: '30' } });
  const shown = CombineGiftViewModel.getInst();
  await expect(until(shown.getModel().getDayReward(1))).rejects.toMatchObject({ state: 1001 });
  // a day's button asks before it buys the gift
  await loadView('CommonTipView');
  const pay = vi.spyOn(services.recharge, 'rechargeReqId').mockImplementation(() => services.recharge.buyOffer(5205));
  shown.getDayReward(shown.getShowList()[0]);
  await advance(500);
  expect(pay).not.toHaveBeenCalled();
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(500);
  pay.mockRestore();
  expect([shown.isBought, shown.isShowRed]).toEqual([true, true]);
  await until(shown.getModel().getDayReward(1));
  expect([shown.getModel().reddot(), shown.getShowList().at(-1)!.idx]).toEqual([false, 1]);
});
