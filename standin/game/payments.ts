import { type Amount, grant, owned, pay } from './bag.ts';
import { command } from './commands.ts';
import { tell } from './events.ts';
import { on, push, refuse, type Role, shared } from './game.ts';
import { addVipPoints, player } from './player.ts';

/** What can be bought for money. */
export interface Product {
  name: string;
  /** In money units. */
  price: number;
  /** Gives the goods, and returns what the client shows as won. */
  deliver(role: Role): Amount[];
  /** How the recharge window lists it; other products are bought in their own places. */
  listed?: { g: number; fc?: number; oc?: number; ic?: string };
  /** Refuses who may not buy it (any more). */
  check?(role: Role): void;
}

interface Order {
  uid: string;
  sid: number;
  pid: number;
  /** When it was paid. */
  paid?: number;
}

const GIFT_COIN = 21;
const UNKNOWN_PRODUCT = 1001;

const products = new Map<number, Product>();
const orders = shared('orders', () => ({ last: 0, open: {} as Record<string, Order> }));

/** Puts something on sale for money. */
export const product = (pid: number, one: Product) => void products.set(pid, one);

const find = (pid: number) => products.get(Number(pid)) ?? refuse(UNKNOWN_PRODUCT);

function deliver(role: Role, pid: number, opcode: 2091 | 4901) {
  const { price, deliver: give } = find(pid);
  const data = player(role);
  data.products[pid] = (data.products[pid] ?? 0) + 1;
  const ob = give(role);
  addVipPoints(role, price);
  tell(role, 'moneyPaid', { pid, price });
  push(role, opcode, opcode === 2091 ? { ob, rs: data.products } : { ob });
}

on(2092, () => ({
  rs: [...products].flatMap(([pid, { price, listed }]) => (listed ? { pid, p: price, fc: 0, oc: 0, os: 1, drc: 1, ...listed } : [])),
}));

on(2093, (role, { pid }) => {
  const { name, price, check } = find(pid);
  check?.(role);
  const { world, uid, sid, id } = role;
  const book = orders(world);
  const orderId = `order${++book.last}`;
  book.open[orderId] = { uid, sid, pid: Number(pid) };
  const { name: roleName, level, vip } = player(role);
  return {
    s: 0,
    od: {
      orderId, money: price, orderName: name, roleName, roleLevel: level, roleId: id, serverName: `S${sid}`, serid: sid,
      gold: owned(role, 1), vipLv: vip, uid,
    },
  };
});

on(2094, (role, { pid }) => {
  const { price, check } = find(pid);
  check?.(role);
  pay(role, [{ k: GIFT_COIN, v: price }]);
  deliver(role, Number(pid), 4901);
  return {};
});

// the host's own server tells that an order was paid, perhaps more than once: the goods come once
command('paid', (world, { order }) => {
  const one = orders(world).open[order];
  if (!one || one.paid) return { paid: false };
  one.paid = world.now();
  deliver(world.role(one.uid, one.sid), one.pid, 2091);
  return { paid: true };
});

/** Diamonds for money, as the recharge window sells them. */
for (const [pid, price, diamonds] of [[1, 6, 60], [2, 30, 300], [3, 68, 680], [4, 128, 1280], [5, 328, 3280], [6, 648, 6480]]) {
  product(pid, {
    name: `${diamonds}钻石`, price, listed: { g: diamonds, fc: diamonds },
    // as much again the first time
    deliver: (role) => grant(role, [{ k: 1, v: player(role).products[pid] === 1 ? 2 * diamonds : diamonds }]),
  });
}
