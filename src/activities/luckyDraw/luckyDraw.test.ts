/*
 * Checks where the wheel stops, how the log of wins is cut, when awards are shown, that draws
 * don't overlap, and that the shop tab opens the cart. The tests log in through join, which puts a
 * spy in place of the showing of drawn awards, and move time on with advance so that the wheel can
 * turn and come to rest.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import type { GoodsCell } from '../../ui/events/GoodsCell.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import type { LuckyDrawView } from './LuckyDrawView.ts';

async function join(bag: Record<number, string> = { 1: '5000' }) {
  const game = await login({ levels: { passed: 20 }, bag });
  await advance(300);
  const show = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  // Counts only calls that carry at least one award, so a call with nothing to show is not taken
  // for a showing.
  return { ...game, model: services.luckyDraw, shown: () => show.mock.calls.filter(([awards]) => awards?.length).length };
}

test('the wheel stops at a share of the pool before anything else', async () => {
  const { model } = await join();
  // Slot 8 wins over the later 5 because it is a pool slot. [3, 6] has none, so 6 counts: the
  // wheel turns to 360 - (216 - 18) = 162, the pointer to 5 * 36 + 18 = 198.
  const stops = [[3, 8, 5], [3, 6], []].map((hits) => {
    model.setHlAndOb(hits, []);
    return [model.stopSlot, model.getFinalRotation(10, 2), model.getFinalRotation(10, 1)];
  });
  expect(stops).toEqual([[8, 90, 270], [6, 162, 198], [undefined, 0, 0]]);
  vi.restoreAllMocks();
});

test('the log keeps the newest wins; what a message leaves out stays', async () => {
  await join();
  const { luckyDraw } = user;
  const wins = (count: number, name: string) => Array.from({ length: count }, (_, i) => ({ n: `${name}${i}`, id: 1 }));
  // 18 old and 5 new wins make 23, and the log holds 20, so old0 to old2 drop out. The second
  // message has no j, which therefore stays 7.
  luckyDraw.updateData({ rs: wins(18, 'old'), j: 7 });
  luckyDraw.updateData({ urs: wins(5, 'new') });
  expect([luckyDraw.rs.length, luckyDraw.rs[0].n, luckyDraw.rs.at(-1)!.n, luckyDraw.j, luckyDraw.isOpen]).toEqual([20, 'old3', 'new4', 7, true]);
  vi.restoreAllMocks();
});

test('ten draws cost what the page says; what they won shows once the wheel rests, and is read by who closes the page before', async () => {
  const { role, model, shown, until, world } = await join({ 1: '1150' });
  await loadView('LuckyDrawView');
  route(4302);
  await advance(600);
  await until(model.luckDraw(10, false));
  expect(role.parts.bag[1331]).toBe('100');
  // One second in, the wheel is still turning, so nothing may have been shown yet.
  await advance(1000);
  expect(shown()).toBe(0);
  const floated = floatedAwards();
  // Closing the page in mid-turn floats the awards once instead. The long wait after reopening
  // proves that they don't come up a second time.
  closeView('WelfarePanelView');
  await advance(200);
  expect(floated).toHaveBeenCalledOnce();
  route(4302);
  await advance(6000);
  expect(shown()).toBe(0);
  // another one, seen to its end
  await until(model.luckDraw(1, false));
  await advance(6000);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(56) as LuckyDrawView;
  expect(page.wheel.angle).toBe(model.getFinalRotation(10, model.tweenType));
  role.parts.bag[1] = '100000';
  await drill(world, 4752, () => user.luckyDraw.luckDraw(1));
  vi.restoreAllMocks();
});

test('until the wheel rests no other draw is paid for', async () => {
  const { role, shown } = await join({ 1: '2000' });
  await loadView('LuckyDrawView');
  route(4302);
  await advance(600);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(56) as LuckyDrawView;
  tap(page.oneBtn.grpButton);
  // One tap falls just after the draw has begun, the other two seconds into the turn.
  for (const wait of [20, 2000]) {
    await advance(wait);
    tap(page.tenBtn.grpButton);
  }
  await advance(6000);
  // A single draw brings 10 of item 1331 and ten draws bring 100, so 10 shows that neither later
  // tap was paid for.
  expect([role.parts.bag[1331], shown()]).toEqual(['10', 1]);
});

test('in the shop a tap on a picture buys, as one on its price does', async () => {
  await join();
  await Promise.all([loadView('LuckyDrawView'), loadView('ShopCartView')]);
  route(4302);
  await advance(600);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(56) as LuckyDrawView;
  page.tabView.onButtonClick(1);
  await advance(300);
  const [goods] = rowsIn<GoodsCell>(page.listGrp);
  // The cart is closed and given time to go before the next part is tapped; otherwise the second
  // check could pass on the first cart.
  for (const part of [goods.btn, goods.awards]) {
    tap(part);
    await advance(1000);
    expect(viewOf('ShopCartView')).toBeDefined();
    closeView('ShopCartView');
    await advance(1000);
  }
});
