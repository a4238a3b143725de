import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { commands } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { CommonUtils } from '../popups/CommonUtils.ts';
import { ItemUtils } from './ItemUtils.ts';

const [LACKED, FIRST_BOX, BOX, MADE, SOURCE] = [1011, 1012, 1013, 1021, 1001] as const;
let opened: unknown[] = [];

/** Rows that say where their item comes from. */
function describe(rows: Record<number, Partial<ItemRow>>) {
  const { getData } = ItemConfig;
  vi.spyOn(ItemConfig, 'getData').mockImplementation((id) => {
    const item = getData.call(ItemConfig, id);
    return item && { ...item, ...rows[Number(id)] };
  });
}

function happened() {
  return opened.splice(0);
}

beforeEach(async () => {
  await login({ bag: { [BOX]: '2', [SOURCE]: '3' } });
  opened = [];
  for (const id of [20000, 20005, 20026]) {
    commands.set(id, (argument: any) => opened.push([id, argument?.data?.id ?? argument, argument?.from]) > 0);
  }
  describe({ [LACKED]: { box: `${FIRST_BOX};${BOX}` }, [MADE]: { effecttype: 11, param: String(SOURCE) }, [SOURCE]: { param: '3,1' } });
});

test('what is lacking only leads somewhere when a source is asked for', () => {
  expect([ItemUtils.isEnough(SOURCE, 3), ItemUtils.isEnough(SOURCE, 4)]).toEqual([true, false]);
  expect(ItemUtils.isEnough(SOURCE, '99999999999999999999', false, undefined)).toBe(false);
  expect(happened()).toEqual([]);
  expect(ItemUtils.isEnough(LACKED, 1, false, 'bag')).toBe(false);
  // the player can make it from something else
  expect(ItemUtils.isEnough(MADE, 1, false, 'from.get')).toBe(false);
  expect(happened()).toEqual([[20000, LACKED, 'bag'], [20000, SOURCE, 'bag']]);
});

test('lacking coins lead to the welfare window once it is open', () => {
  const openWelfare = vi.spyOn(services.welfare, 'openWelfare').mockReturnValue();
  ItemUtils.isEnough(ItemId.gold, '9e30', true);
  expect(openWelfare).not.toHaveBeenCalled();
  vi.spyOn(OpenConfig, 'getOpenConfig').mockReturnValue({ id: 22, paper: 0, time: 0, vip: 0 } as never);
  ItemUtils.isEnough(ItemId.gold, '9e30', true);
  expect([openWelfare.mock.calls.length, happened()]).toEqual([1, []]);
});

test('boxes count, and the first one held is offered', () => {
  expect([ItemUtils.isEnoughPlusBox(LACKED, 2), ItemUtils.isEnoughPlusBox(LACKED, 3)]).toEqual([true, false]);
  ItemUtils.useItemBox(LACKED);
  ItemUtils.useItemBox(LACKED, 5, 3, true, { titleStr: '获取' });
  ItemUtils.useItemBox(MADE);
  expect(happened()).toEqual([[20000, BOX, 'from.use.box'], [20026, BOX, 'from.use.box'], [20000, MADE, 'from.get']]);
});

test('a purchase that is too dear leads to the source of what it costs', () => {
  expect(CommonUtils.computedGoods(SOURCE, 3)).toBe(true);
  expect(CommonUtils.computedGoods(LACKED, 1, false)).toBe(false);
  expect(happened()).toEqual([]);
  CommonUtils.computedGoods(LACKED, 1);
  CommonUtils.computedGoods(MADE, 1);
  expect(happened()).toEqual([[20005, LACKED, undefined], [20000, SOURCE, 'bag']]);
  const offer = vi.spyOn(CommonUtils, 'showGold').mockReturnValue();
  CommonUtils.computedGoods(ItemId.diamond, '9e30');
  expect([offer.mock.calls.length, happened()]).toEqual([1, []]);
});
