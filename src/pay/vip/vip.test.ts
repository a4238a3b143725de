import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { VipGiftType } from '../recharge/RechargeDefine.ts';

const { VALUE, SALE } = VipGiftType;

test('gifts of reached levels wait until they are bought, each once', async () => {
  const { until } = await login({ player: { vip: 4 }, bag: { 1: '2000' }, levels: { passed: 5 }, vipGifts: { 1: [1, 2, 3], 2: [] } });
  const { vip, recharge } = services;
  const { length } = TableReader.rows('vip_level');
  expect([vip.hasVipRed, vip.isPurchase(VALUE, 2), vip.hasSale(2), vip.getcurVipMaxlv()]).toEqual([true, true, false, length]);
  await until(recharge.buyGift(VALUE, 4));
  await advance(50);
  expect([user.resource.diamond, vip.hasVipRed, vip.hasSale(4)]).toEqual(['1580', true, true]);
  await until(recharge.buyGift(SALE, 4));
  await advance(50);
  expect(vip.hasVipRed).toBe(false);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  for (const [type, level] of [[VALUE, 4], [VALUE, 5], [SALE, 2], [3, 1]]) {
    await expect(until(recharge.buyGift(type, level)), `${type} ${level}`).rejects.toBeDefined();
  }
  expect(user.resource.diamond).toBe('1160');
});

test('a level that is reached while the book is open turns it to its page', async () => {
  await login({ player: { vip: 4 }, levels: { passed: 5 } });
  await loadView('VipPrivilegeView');
  void openView('VipPrivilegeView');
  await advance(300);
  user.userVip.parseData({ v: 6, vp: 700 });
  await advance(300);
  const { vipDesList, vipGiftGrp } = viewOf('VipPrivilegeView')!;
  const shown = rowsIn(vipDesList).find((row) => row.toStage(0, 0).x === vipDesList.toStage(0, 0).x);
  expect([services.vip.curVipDesLv, shown?.data.curVipLv, vipGiftGrp.numChildren]).toEqual([6, 6, 1]);
});

test('whoever turns to another level sees packs of the same kind there, if it has any', async () => {
  await login({ player: { vip: 8 }, levels: { passed: 5 } });
  await loadView('VipPrivilegeView');
  await openView('VipPrivilegeView');
  await advance(500);
  const { discountsBtn, vipDesList } = viewOf('VipPrivilegeView')!;
  tap(discountsBtn);
  await advance(500);
  const { vip } = services;
  const kinds: Record<number, number> = {};
  for (let level = vip.curVipDesLv; level > 1; level--) {
    tap(vipDesList.getComponent(ListBind)!.itemList.leftArrow);
    await advance(600);
    kinds[vip.curVipDesLv] = vip.curIndex;
  }
  expect([kinds[7], kinds[4], kinds[2]]).toEqual([SALE, SALE, VALUE]);
});

test('privileges in words', async () => {
  await login();
  const row = TableReader.row('vip_level', 2)!;
  // the book may have further lines
  const { id: _id, ...others } = row;
  Object.assign(row, Object.fromEntries(Object.keys(others).map((name) => [name, 0])), { moptime: '0.25', goldsupply: 5, morale: '-1', challengenum: '100:20;403:0.05', friendnum: '0' });
  expect(services.vip.getTipsByvipLv(2).map(({ num }) => num)).toEqual(['25%', '5', '攻击20,暴击率5%']);
});

test('a new level is celebrated for a moment, and a tap ends it once it has begun', async () => {
  await login();
  await loadView('VipProtEffectView');
  const open = () => void openView('VipProtEffectView', 3);
  open();
  await advance(300);
  tap(viewOf('VipProtEffectView')!.rect);
  await advance(1900);
  expect(viewOf('VipProtEffectView')).toBeDefined();
  await advance(300);
  expect(viewOf('VipProtEffectView')).toBe(undefined);
  open();
  await advance(500);
  tap(viewOf('VipProtEffectView')!.rect);
  expect(viewOf('VipProtEffectView')).toBe(undefined);
});
