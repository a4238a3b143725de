/*
 * Sells one or ten capsules and draws what is in them. The request pays with capsule coins if the
 * role has enough for all, otherwise with the dearer currency, then counts the capsules and grants
 * one draw for each. Prices come from settings and chances from table rows.
 */
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { on, refuse, type Role } from '../game.ts';
import { countCapsules, isCheaper } from './discounts.ts';

const NOT_POSSIBLE = 1001;
const DISCOUNT = 10020;
const HUNDRED = 100;
/** What a row holds: always the same, or a chest or key that fits the campaign. */
const Type = { fixed: 1, box: 2 } as const;

const amount = (name: string, times = 1): Amount => {
  const { k, v } = amountOf(String(setting('herogashapon_init', name)));
  return { k, v: Number(v) * times };
};

function drawOne(role: Role): Amount {
  let lot = role.world.random() * HUNDRED;
  // Subtracts weights until the lot falls below 0: with weights 60 and 40, a lot of 75 lands on
  // the second row. The weights must add up to at least 100, or a high lot finds no row and
  // throws.
  const { type, awards } = Object.values(table('herogashapon_gashapon')).find(({ weight }) => (lot -= weight) < 0)!;
  if (type === Type.fixed) {
    const list = amountsOf(awards);
    return list[Math.floor(role.world.random() * list.length)];
  }
  const { passed } = levels(role);
  // Takes the first row whose upper end is not below passed, so rows must be in rising order.
  const fitting = Object.values(table('herogashapon_mainline')).find(({ mainline }) => passed <= Number(mainline.split(',')[1]))!;
  return amountOf(type === Type.box ? fitting.box : fitting.key);
}

on(4931, (role, { num }) => {
  if (num !== 1 && num !== 10) refuse(NOT_POSSIBLE);
  const coins = amount('gashaponItem', num);
  if (Number(owned(role, coins.k)) >= Number(coins.v)) pay(role, [coins]);
  else {
    // The discount for ten is a full price of its own and is not multiplied.
    pay(role, [isCheaper(role, DISCOUNT) ? amount(num === 1 ? 'discountPay' : 'discountTenPay') : amount('gashaponPay', num)]);
    grant(role, [amount('gashaponMoney', num)]);
  }
  countCapsules(role, num);
  return { ob: grant(role, Array.from({ length: num }, () => drawOne(role))) };
});
