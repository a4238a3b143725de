import { table } from '../../tables.ts';
import { type Amount, amountsOf, grant, owned, pay } from '../bag.ts';
import { command, meant } from '../commands.ts';
import { tell } from '../events.ts';
import { on, push, refuse, type Role, shared } from '../game.ts';
import { addVipPoints, player, vipGifts } from '../player.ts';

/** What can be bought for money; its name and price stand in "recharge_base", as do diamonds that come with it. */
export interface Product {
  /** Gives the goods, and returns what the client shows as won. */
  deliver?(role: Role): Amount[];
  /** How the recharge window lists it; other products are bought in their own places. */
  listed?: { fc?: number; oc?: number; drc?: number; ic?: string };
  /** Refuses who may not buy it (any more). */
  check?(role: Role): void;
  /** It is worth nothing (any more): had already, or paid after its event. The price comes back as gift coins. */
  isHad?(role: Role): boolean;
}

interface Order {
  uid: string;
  sid: number;
  pid: number;
  /** When it was paid. */
  paid?: number;
}

const DIAMOND = 1;
const GIFT_COIN = 21;
const UNKNOWN_PRODUCT = 1001;
/** What tells of the goods. */
const FOR_MONEY = 2091;
const FOR_COINS = 4901;

const products = new Map<number, Product>();
const orders = shared('orders', () => ({ last: 0, open: {} as Record<string, Order> }));

/** Puts something on sale for money. */
export function product(pid: number, one: Product) {
  if (!table('recharge_base')[pid]) throw new Error(`Product ${pid} has no row in "recharge_base"`);
  products.set(pid, one);
}

const find = (pid: number) => {
  const one = products.get(Number(pid));
  const row = table('recharge_base')[pid];
  return one && row ? { ...one, ...row } : refuse(UNKNOWN_PRODUCT);
};

function deliver(role: Role, pid: number, opcode: typeof FOR_MONEY | typeof FOR_COINS) {
  const { price, gold, isHad, deliver: give } = find(pid);
  const { products: bought } = player(role);
  if (opcode === FOR_MONEY) bought[pid] = (bought[pid] ?? 0) + 1;
  const ob = [...(gold ? grant(role, [{ k: DIAMOND, v: gold }]) : []), ...(isHad?.(role) ? grant(role, [{ k: GIFT_COIN, v: price }]) : give?.(role) ?? [])];
  if (opcode === FOR_COINS) {
    push(role, opcode, { ob });
    return;
  }
  // gift coins have counted when they were bought
  addVipPoints(role, price);
  tell(role, 'moneyPaid', { pid, price });
  push(role, opcode, { ob, rs: bought });
}

on(2092, () => ({
  rs: [...products].flatMap(([pid, { listed }]) => {
    const { price, gold } = table('recharge_base')[pid];
    return listed ? { pid, p: price, g: gold, fc: 0, oc: 0, os: 1, drc: 1, ...listed } : [];
  }),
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
      gold: owned(role, DIAMOND), vipLv: vip, uid,
    },
  };
});

on(2094, (role, { pid }) => {
  const { price, ifgiftcoin, check } = find(pid);
  if (!ifgiftcoin) refuse(UNKNOWN_PRODUCT);
  check?.(role);
  pay(role, [{ k: GIFT_COIN, v: price }]);
  deliver(role, Number(pid), FOR_COINS);
  return {};
});

// the host's own server tells that an order was paid, perhaps more than once: the goods come once
command('paid', (world, { order }) => {
  const one = orders(world).open[order];
  if (!one || one.paid) return { paid: false };
  one.paid = world.now();
  deliver(world.role(one.uid, one.sid), one.pid, FOR_MONEY);
  return { paid: true };
});

command('buy', (world, { pid, ...who }) => {
  for (const role of meant(world, who)) {
    find(pid).check?.(role);
    deliver(role, Number(pid), FOR_MONEY);
  }
});

/** Diamonds, as the recharge window sells them: as many again the first time. */
for (const pid of [1, 2, 3, 4, 5, 6]) {
  const { gold } = table('recharge_base')[pid];
  product(pid, {
    listed: { fc: gold, oc: 0, ic: `cz_img_zs${pid}_png` },
    deliver: (role) => (player(role).products[pid] === 1 ? grant(role, [{ k: DIAMOND, v: gold }]) : []),
  });
}

for (const { pid } of Object.values(table('giftcoin_recharge'))) {
  product(pid, { deliver: (role) => grant(role, [{ k: GIFT_COIN, v: table('recharge_base')[pid].price }]) });
}

const BOUGHT = 1203;

on(2016, (role, { giftTy, vipTg }) => {
  const bought = vipGifts(role)[giftTy as 1 | 2] ?? refuse(UNKNOWN_PRODUCT);
  const sale = table('vip_preferentialgift')[vipTg];
  const own = table('vip_exclusivegift')[vipTg];
  if (!own || vipTg > player(role).vip || (giftTy === 2 && !sale?.show)) refuse(UNKNOWN_PRODUCT);
  if (bought.includes(vipTg)) refuse(BOUGHT);
  pay(role, amountsOf(own.trueprice));
  bought.push(vipTg);
  return { ob: grant(role, amountsOf((giftTy === 2 ? sale : own).vipgift)), gt: giftTy, vt: vipTg };
});
