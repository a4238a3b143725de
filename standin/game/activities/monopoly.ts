/*
 * Moves a figure along a board by throws of a die and grants the items of the cells it passes. A
 * request is paid first, then the throws run one after another on the stored position, and all
 * that was found is granted at once.
 */
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { on, part, refuse } from '../game.ts';
import { veteran } from '../veteran.ts';
import { countThrows, isCheaper } from './discounts.ts';

const NOT_POSSIBLE = 1001;
const DISCOUNT = 10017;
const START = 1;
const FACES = 6;

const board = part('monopoly', () => ({ at: START, got: [] as number[] }));
veteran('monopoly', () => ({ at: 9, got: [2, 3, 4, 5, 6, 7, 8, 9] }));

const amount = (name: string, times = 1): Amount => {
  const { k, v } = amountOf(String(setting('monopoly_init', name)));
  return { k, v: Number(v) * times };
};

on(4801, (role) => ({ cp: board(role).at, got: board(role).got }));

/** The figure takes along what lies on its way. At the end it opens the chest, and begins anew on a full board. */
on(4803, (role, { num }) => {
  if (num !== 1 && num !== 10) refuse(NOT_POSSIBLE);
  const isOne = num === 1;
  // Ten throws cost the single price times this setting, not times ten.
  const times = isOne ? 1 : Number(setting('monopoly_init', 'discountten'));
  const dice = amount('normalItem', times);
  if (Number(owned(role, dice.k)) >= Number(dice.v)) pay(role, [dice]);
  else {
    // The reduced prices are already whole, one for each size of request, so only the normal one
    // is multiplied.
    pay(role, [isCheaper(role, DISCOUNT) ? amount(isOne ? 'discountPay' : 'discountTenPay') : amount('normalPay', times)]);
    grant(role, [amount('normalMoney', num)]);
  }
  const own = board(role);
  const cells = table('monopoly_cell');
  const end = Object.keys(cells).length;
  const found: Amount[] = [];
  let dn = 0;
  for (let i = 0; i < num; i++) {
    // Only the last throw is answered as `dn`.
    dn = 1 + Math.floor(role.world.random() * FACES);
    // Steps beyond the end are lost. From cell 9 a throw of 4 collects cells 10 to 13, if the
    // board is that long.
    const to = Math.min(end, own.at + dn);
    for (let cell = own.at + 1; cell <= to; cell++) found.push(...amountsOf(cells[cell].item));
    // `got` is made anew from the position, so it always lists the cells from 2 up to the figure.
    own.got = to === end ? [] : Array.from({ length: to - START }, (_, place) => START + 1 + place);
    own.at = to === end ? START : to;
  }
  countThrows(role, num);
  return { fp: own.at, dn, got: own.got, ob: grant(role, found) };
});
