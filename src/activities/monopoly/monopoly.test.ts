/*
 * Plays monopoly in a simulated game world: a throw moves the position and takes what lies
 * between, a passed end starts the board over, and a board that failed to load is fetched by the
 * next throw. Each test joins with its own position, taken cells and bag, and fixes the random
 * number where the dice matter.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { MonopolyView } from './MonopolyView.ts';

const DIE = 1333;
const SYSTEM = 58;

async function join(monopoly: object, bag: Record<number, string>) {
  const game = await login({ levels: { passed: 20 }, bag, monopoly });
  await advance(300);
  const show = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  // Counts just the calls that bring at least one award, so that an empty release doesn't pass for
  // a shown reward.
  const shown = () => show.mock.calls.filter(([awards]) => awards?.length).length;
  return { ...game, shown, model: services.monopoly, store: user.monopoly };
}

test('a throw takes along what lies on its way, and the way is walked once', async () => {
  const { world, until, store, model, role } = await join({ at: 4, got: [2, 3, 4] }, { [DIE]: '9', 1: '100' });
  vi.spyOn(world, 'random').mockReturnValue(0.7);
  await until(model.reqThrow(1, false));
  // From 4 a five leads to 9. The first question returns cells 5 to 9 and sets lp to 9; the second
  // finds cp equal to lp and returns nothing.
  expect([store.dn, store.cp, model.getRoleWaldArrId(), model.getRoleWaldArrId()]).toEqual([5, 9, [5, 6, 7, 8, 9], []]);
  expect([model.monopolyDatas[9], model.monopolyDatas[10]])
    .toEqual([{ cellId: 9, isRece: true, isRolePos: true }, { cellId: 10, isRece: false, isRolePos: false }]);
  await advance(200);
  // nine dice would have been enough for ten throws; the price isn't there either
  await until(model.reqThrow(10, false));
  // The first throw took one of the 9 dice. Neither dice nor price suffice for ten throws, so no
  // request goes out and cp stays 9.
  expect([role.parts.bag[DIE], store.cp]).toEqual(['8', 9]);
  vi.restoreAllMocks();
});

test('at the end the chest opens and the board is full again; who leaves meanwhile finds it free again', async () => {
  const { world, until, store, model, shown } = await join({ at: 20, got: [2, 20] }, { [DIE]: '90' });
  vi.spyOn(world, 'random').mockReturnValue(0.3);
  await loadView('MonopolyView');
  route(4303);
  await advance(600);
  await until(model.reqThrow(1, false));
  await advance(1300);
  expect([model.isCanEffect, shown()]).toEqual([false, 0]);
  closeView('WelfarePanelView');
  await advance(5000);
  route(4303);
  await advance(600);
  // Closing broke off the walk, yet the flag must be true again, because the next throw waits for
  // it.
  expect([model.isCanEffect, shown()]).toEqual([true, 0]);
  vi.spyOn(world, 'random').mockReturnValue(0.99);
  await until(model.reqThrow(1, false));
  await advance(6000);
  expect([store.cp, store.gotIdArr, model.getRoleWaldArrId(), model.isCanEffect, shown()]).toEqual([1, [], [], true, 1]);
  await drill(world, 4803, () => store.reqThrow(1));
  vi.restoreAllMocks();
});

test('a board that could not be loaded is asked for again, also by a throw', async () => {
  const { world, until, store } = await join({ at: 4 }, { [DIE]: '9' });
  await loadView('MonopolyView');
  store.cp = undefined;
  world.faults.silent.add(4801);
  route(4303);
  await advance(12_000);
  const page = viewOf('WelfarePanelView')!.getTransaction().getFragment(SYSTEM) as MonopolyView;
  expect([store.cp, page.figure.visible]).toEqual([undefined, false]);
  world.faults.silent.clear();
  await until(page.onThrow(1));
  // lp still marks the old place, 4, while cp lies beyond it: the walk is yet to be made.
  expect([store.lp, store.cp! > 4]).toEqual([4, true]);
});
