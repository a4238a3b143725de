import { expect, test, vi } from 'vitest';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import { ItemButton } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { commands, route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { closeView, loadView, viewOf } from '../core/views.ts';
import { advance, tap } from '../engine/testing.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { login } from '../../standin/login.ts';
import { table } from '../../standin/tables.ts';

const RATION = 1031;
const ACTIVITY = 31;

/** With the code there, which loads in real time. */
async function start(parts: Record<string, object>) {
  const game = await login(parts);
  await Promise.all((['BagDropBoxView', 'BagItemDetailView'] as const).map(loadView));
  return game;
}

test('rations are used as far as there is room for morale, then no more', async () => {
  const { role } = await start({ levels: { passed: 5, morale: 50 }, bag: { [RATION]: '9' } });
  services.idle.useMorale();
  await advance(300);
  const view = viewOf('BagDropBoxView')!;
  tap(view.maxMin.btnMax);
  expect(view.maxMin.getInput()).toBe(2);
  tap(view.btnUse);
  await advance(300);
  expect([user.levels.morale, role.parts.bag[RATION], viewOf('BagDropBoxView')]).toEqual([90, '7', undefined]);

  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  services.idle.useMorale();
  expect(told).toHaveBeenCalledWith(i18n(824));
  told.mockRestore();
});

test('an item that is only looked at tells what it is', async () => {
  await start({ bag: { [RATION]: '12' } });
  const texts = () => {
    const { labName, labCount } = viewOf('BagItemDetailView') as unknown as Skins.BagItemDetailSkin;
    return [labName.text, labCount.text];
  };
  const seen = [];
  for (const id of [RATION, 2, ACTIVITY]) {
    route(20005, id);
    await advance(300);
    seen.push(texts());
    closeView('BagItemDetailView');
    await advance(300);
  }
  expect(seen).toEqual([['作战口粮', '拥有 12'], ['金币', '拥有 0'], ['活跃度', '']]);
});

test('it counts what comes meanwhile', async () => {
  await start({ bag: { [RATION]: '12' } });
  for (const count of ['13', '14']) {
    route(20005, RATION);
    await advance(300);
    user.bag.setItemCount(RATION, count);
    await advance(100);
    expect((viewOf('BagItemDetailView') as unknown as Skins.BagItemDetailSkin).labCount.text).toBe(`拥有 ${count}`);
    closeView('BagItemDetailView');
    await advance(300);
  }
});

test('every item tells where more of it comes from and where it is used, and the ways there exist', async () => {
  await login();
  const leads = [2, 3];
  const lost = TableReader.rows('item_base').filter(({ get, linked, button, uiid }) => {
    if (leads.includes(button) && !commands.has(uiid)) return true;
    const ways = linked.split(';');
    return !get || get.split(';').length !== ways.length || !ways.every((way) => commands.has(Number(way)));
  });
  expect(lost.map(({ id }) => id)).toEqual([]);
});

test('the button in an item’s window leads on, or calls the hero once there are enough fragments', async () => {
  const [few, many] = Object.values(table('item_base')).filter(({ button }) => button === ItemButton.hero).slice(-2).map(({ id }) => Number(id));
  await start({ levels: { passed: 60 }, bag: { 1021: '1', 1011: '1', [few]: '1', [many]: '500' } });
  const seen = [];
  for (const id of [1021, 1011, few, many]) {
    route(20000, { data: ItemConfig.getData(id), from: GameEvent.FROM_BAG });
    await advance(600);
    const { grpUse, btnUse } = viewOf('BagItemDetailView')!;
    seen.push(grpUse.visible && [btnUse.label, btnUse.isOff]);
    if (id === many) tap(btnUse);
    await advance(600);
    closeView('BagItemDetailView');
    await advance(300);
  }
  expect(seen).toEqual([['前往', false], false, ['合成', true], ['合成', false]]);
  expect(user.hero.getHero(ItemConfig.getData(many)!.herocheck!)).toBeDefined();
});
