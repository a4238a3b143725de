import { table } from '../../tables.ts';
import { amountOf, owned, pay } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { watchClock } from '../clock.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { neighbours } from '../crowd.ts';
import { DAY, dayOf, dayStart, on, push, refuse, type Role, shared, sinceMidnight, type World } from '../game.ts';
import { legionOf } from '../legion/legions.ts';
import { chance } from '../people.ts';
import { sendMail } from '../social/mail.ts';
import { hasCard } from './cards.ts';

// Orders that players place together. They are paid and delivered when the day ends, at the discount reached.

const SYSTEM = 59;
const NOT_POSSIBLE = 1001;
const JOINED = 1203;
/** Invented players join at these intervals; a part of them never does. */
const EVERY = 600_000;
const EAGER = 0.75;

const book = shared('legionOrders', () => ({ day: 0, joined: {} as Record<number, number[]>, told: 0 }));

/** Who plays and has come far enough for it. */
const customers = (world: World) => world.playing().filter((role) => isOpenTo(role, SYSTEM));
const rows = () => Object.values(table('repayshop_legionorder'));

/** The invented players who have joined an order by then. */
function inventedBy(world: World, order: number, time: number): number[] {
  const share = (Math.floor(sinceMidnight(time) / EVERY) * EVERY) / DAY;
  const { condition } = table('repayshop_legionorder')[order];
  return neighbours()
    .filter(({ id, passed }) => passed >= condition && chance(id, order * 7919, dayOf(time)) < share * EAGER && legionOf(world, id))
    .map(({ id }) => id);
}

function settle(world: World, day: number, joined: Readonly<Record<number, readonly number[]>>) {
  for (const [key, ids] of Object.entries(joined)) {
    const { id, discount, price, item } = table('repayshop_legionorder')[key];
    const count = ids.length + inventedBy(world, id, dayStart(day + 1) - 1).length;
    const share = Number(discount.split(';').map((step) => step.split(':')).findLast(([needed]) => count >= Number(needed))?.[1] ?? 1);
    const { k, v } = amountOf(price);
    const cost = Math.round(Number(v) * share);
    for (const role of ids.flatMap((one) => world.find(one) ?? [])) {
      const canPay = Number(owned(role, k)) >= cost;
      if (canPay) pay(role, [{ k, v: cost }]);
      sendMail(role, canPay
        ? { t: '军团拼单', c: `共有 ${count} 人参与拼单，您以 ${cost} 钻石购得了商品。`, att: [amountOf(item)] }
        : { t: '军团拼单', c: `您的钻石不足 ${cost}，本次拼单已作废。` });
    }
  }
}

/** Today's orders; those of a day that has ended are settled first. */
function orders(world: World) {
  const data = book(world);
  const now = dayOf(world.now());
  if (data.day === now) return data;
  const { day, joined } = data;
  Object.assign(data, { day: now, joined: {} });
  settle(world, day, joined);
  for (const role of customers(world)) push(role, 4783, { sp: 1, asp: joinedIn(world) });
  return data;
}

function joinedIn(world: World, ids = rows().map(({ id }) => id)) {
  const { joined } = orders(world);
  return Object.fromEntries(ids.map((id) => [id, [...(joined[id] ?? []), ...inventedBy(world, id, world.now())]]));
}

const tellAll = (world: World, except?: Role, ids?: number[]) => {
  for (const role of customers(world)) if (role !== except) push(role, 4783, { asp: joinedIn(world, ids) });
};

on(4781, ({ world }) => ({ asp: joinedIn(world) }));
on(4782, (role, { id }) => {
  const { world } = role;
  const { joined } = orders(world);
  const row = table('repayshop_legionorder')[id];
  if (!row || levels(role).passed < row.condition || !legionOf(world, role.id) || !hasCard(role)) refuse(NOT_POSSIBLE);
  joined[id] ??= [];
  if (joined[id].includes(role.id)) refuse(JOINED);
  joined[id].push(role.id);
  tellAll(world, role, [id]);
  return { asp: joinedIn(world, [id]) };
});

watchClock(({ world }) => {
  const data = orders(world);
  const now = Math.floor(world.now() / EVERY);
  if (data.told === now) return;
  data.told = now;
  tellAll(world);
});
