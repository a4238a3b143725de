/*
 * Sells items through products with a daily limit and hands out keys for boxes, also limited by
 * day. Both counts are read through today, so they start again with a new day. The client gets
 * them on request 3006, and by push 3005 after a purchase or when the day changes.
 */
import { ItemEffect } from '../../../src/core/items/Item.ts';
import { setting, table } from '../../tables.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { daily, on, part, push, refuse, type Role } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { product } from '../pay/payments.ts';

/** What was bought today of the items that their own pop-ups sell, and how many keys came for videos. */
const itemOffers = part('itemOffers', () => ({ day: 0, bought: {} as Record<number, number>, keys: 0 }));
const today = daily(itemOffers, () => ({ bought: {}, keys: 0 }));

const TICKET = 1;
const NOT_POSSIBLE = 1001;
const USED_UP = 1101;

const stateOf = (role: Role) => ({ gb: today(role).bought, vn: today(role).keys });

on(3006, stateOf);
onNewDay((role) => push(role, 3005, stateOf(role)));

// Runs once on loading and registers a product for each row.
for (const { id, anumber, bnumber, pid, condition } of Object.values(table('item_buy'))) {
  const isLeft = (role: Role) => (today(role).bought[id] ?? 0) < bnumber;
  product(pid, {
    check: (role) => void (isLeft(role) && levels(role).passed >= condition || refuse(USED_UP)),
    deliver(role) {
      const { bought } = today(role);
      // Counted before the push, so that 3005 already includes this purchase.
      bought[id] = (bought[id] ?? 0) + 1;
      push(role, 3005, stateOf(role));
      return grant(role, [{ k: id, v: anumber }]);
    },
  });
}

/**
 * An item is a key if some box that needs one names it first in its param.
 */
const isKey = (id: number) => Object.values(table('item_base'))
  .some(({ effecttype, param }) => effecttype === ItemEffect.boxWithKey && Number(param.split(',')[0]) === id);

on(3007, (role, { watch, key }) => {
  const data = today(role);
  if (!isKey(key)) refuse(NOT_POSSIBLE);
  if (data.keys >= Number(setting('item_init', 'videoNum'))) refuse(USED_UP);
  // Either way of getting a key counts towards the same daily limit; the ticket also costs an
  // item.
  if (watch === TICKET) pay(role, [amountOf(String(setting('item_init', 'videoItem')))]);
  data.keys++;
  return { ob: grant(role, [{ k: key, v: 1 }]), vn: data.keys };
});
