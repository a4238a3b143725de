import { expect, test } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { DailyGiftPackCheckBox } from '../hub/DailyGiftPackCheckBox.ts';
import type { SurGiftMenuView } from './SurGiftMenuView.ts';

const SYSTEM = 85;

test('a menu shows itself, sells, and goes from everywhere when its time is up', async () => {
  const { world, role, until } = await login({ levels: { passed: 21 }, bag: { 21: '12' } });
  await Promise.all((['SurGiftMenuPopView', 'RepayShopMainView', 'SurGiftMenuView'] as const).map(loadView));
  const { surGiftMenu, repayShop } = services;
  const hasTab = () => repayShop.entries().some(({ openId }) => openId === SYSTEM);
  const offer = (menu: number, seconds: number) => runCommand(world, '/surprise', JSON.stringify({ menu, seconds }));
  expect([surGiftMenu.oPenGiftIsShow, hasTab()]).toEqual([false, false]);
  offer(2, 40);
  offer(1, 20);
  await advance(1500);
  expect([hasTab(), surGiftMenu.minTime < 20, surGiftMenu.reddot, viewOf('SurGiftMenuPopView')]).toEqual([true, true, true, undefined]);
  await advance(3000);
  pauseBegins();
  await advance(1200);
  expect(viewOf('SurGiftMenuPopView')).toBeDefined();
  expect(surGiftMenu.reddot).toBe(false);

  closeView('SurGiftMenuPopView');
  repayShop.openShop(SYSTEM);
  await advance(500);
  expect(repayShop.section).toBe(SYSTEM);
  for (let i = 0; i < 3; i++) await until(services.recharge.buyGiftCion(5501)).catch(() => {});
  await advance(200);
  const [, menu] = surGiftMenu.sureGiftMenuIds;
  expect([menu.id, surGiftMenu.packsOf(menu)[0].buyCount, role.parts.bag[1002], role.parts.bag[21] ?? '0']).toEqual([1, 0, '20', '0']);
  closeView('GetArticleView');
  // one that comes meanwhile has its tab at once
  const { tabView } = viewOf('RepayShopMainView')!.getTransaction().getFragment(SYSTEM) as SurGiftMenuView;
  offer(3, 8);
  await advance(200);
  tabView.onButtonClick(2);
  expect(tabView.currentId).toBe(3);

  await advance(15_000);
  expect([surGiftMenu.sureGiftMenuIds.map(({ id }) => id), repayShop.section]).toEqual([[2], SYSTEM]);
  await advance(32_000);
  pass(world, { seconds: 1 });
  await advance(100);
  expect([surGiftMenu.oPenGiftIsShow, hasTab(), viewOf('RepayShopMainView'), user.surgiftMenu.ogiftMap.size]).toEqual([false, false, undefined, 0]);
});

test('the pop-up opens on the wanted menu, stays there after a purchase, and its dots turn the pages', async () => {
  const hour = 3_600_000;
  const { until } = await login({ levels: { passed: 21 }, bag: { 21: '12' }, surpriseMenus: { until: { 1: Date.now() + hour, 2: Date.now() + 2 * hour } } });
  await loadView('SurGiftMenuPopView');
  void openView('SurGiftMenuPopView', { index: 1 });
  await advance(800);
  const { grpCheckBox } = viewOf('SurGiftMenuPopView')!;
  const lit = () => grpCheckBox.children.map((dot) => (dot as DailyGiftPackCheckBox).imgOn.visible);
  expect(lit()).toEqual([false, true]);
  await until(services.recharge.buyGiftCion(5501));
  await advance(500);
  closeView('GetArticleView');
  await advance(500);
  const { scrollH } = viewOf('SurGiftMenuPopView')!.grpCont.getComponent(ListBind)!.itemList.itemList;
  expect([lit(), scrollH > 700]).toEqual([[false, true], true]);
  tap(grpCheckBox.children[0]);
  await advance(400);
  expect(lit()).toEqual([true, false]);
});

test('a menu that is on offer anew is the latest one', async () => {
  const { world } = await login({ levels: { passed: 21 } });
  const offer = async (menu: number, seconds: number) => {
    runCommand(world, '/surprise', JSON.stringify({ menu, seconds }));
    await advance(200);
    return services.surGiftMenu.sureGiftMenuIds.map(({ id }) => id);
  };
  await offer(1, 600);
  expect([await offer(2, 600), await offer(1, 900), await offer(3, 600)]).toEqual([[1, 2], [2, 1], [2, 1, 3]]);
});

test('times of a day and more are told in words', async () => {
  await login();
  const { getLeftTime } = services.surGiftMenu;
  expect([getLeftTime(86_399), getLeftTime(90_060)]).toEqual(['23:59:59', '1天1小时1分']);
});
