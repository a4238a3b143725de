import { activity, isOpen, mustRun, phaseOf, refresh } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { DAY, daily, on, refuse, type Role } from '../game.ts';
import { worthOf } from '../inventory/worth.ts';
import { product } from '../pay/payments.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, inRound } from './parts.ts';

// Three shops that come and go: few goods, a market of the week, and a dealer who changes what he has.

const NOT_POSSIBLE = 1001;
type Counts = Record<number, number>;
interface Stock { limit: number; gives: Amount; costs: Amount }

const times = ({ k, v }: Amount, count: number) => ({ k, v: Number(v) * count });

/** Sells so many of something for a thing. */
function sell(role: Role, counts: Counts, id: number, count: number, { limit, gives, costs }: Stock) {
  if (!Number.isInteger(count) || count < 1 || (counts[id] ?? 0) + count > limit) refuse(NOT_POSSIBLE);
  pay(role, [times(costs, count)]);
  counts[id] = (counts[id] ?? 0) + count;
  return grant(role, [times(gives, count)]);
}

const LIMITED = 10011;
const GOODS = ([
  // kind of limit, limit, goods, price, discount in tenths
  [0, 5, '1022:1', '1:180', 6], [0, 3, '1013:2', '1:240', 7], [0, 1, '1214:1', '1:480', 5], [1, 10, '1002:5', '1:40', 0],
  [1, 5, '1081:1', '1:50', 8], [1, 5, '1012:5', '2:25000', 0], [0, 2, '1022:5', '1:800', 5], [1, 3, '1101:1', '1:15', 0],
] as const).map(([lt, ln, i, p, dc], at) => ({ idx: at + 1, lt, ln, bn: ln, i: amountOf(i), p: amountOf(p), dc }));

const limited = daily(
  inRound<{ day: number; hb: Counts; hdb: Counts }>(LIMITED, 'limitedShop', () => ({ day: 0, hb: {}, hdb: {} })), () => ({ hdb: {} }),
);
activity(LIMITED, {
  template: { n: '限时商店' }, runs: { lasts: 5, every: 14 },
  record: (role) => ({ pt: GOODS, hb: limited(role).hb, hdb: limited(role).hdb }),
});
on(2122, (role, { index, num }) => {
  mustRun(role, LIMITED);
  const { lt, ln, i, p } = GOODS.find(({ idx }) => idx === index) ?? refuse(NOT_POSSIBLE);
  const { hb, hdb } = limited(role);
  const ob = sell(role, lt ? hdb : hb, index, num, { limit: ln, gives: i, costs: p });
  return { hb, hdb, ob };
});
veteran('limitedShop', () => ({ hb: { 3: 1, 1: 2 }, hdb: {} }));

const MARKET = 10019;
const WEEK = 7;
const GIFTS = [
  { idx: 1, ty: -1, t: 1, n: '每周补给', r: amountsOf('1081:1;1001:20') },
  { idx: 2, ty: 1, pid: '1:120', t: 2, n: '训练物资', r: amountsOf('1002:20;1012:10') },
  { idx: 3, ty: 1, pid: '1:480', t: 2, n: '招募物资', r: amountsOf('1022:4;1081:4') },
  { idx: 4, ty: 2, pid: 5131, t: 3, n: '周常礼包', r: amountsOf('1:180;1022:3;1013:2') },
  { idx: 5, ty: 2, pid: 5132, t: 2, n: '精英周礼', r: amountsOf('1:600;1013:8;1214:1') },
  { idx: 6, ty: 2, pid: 5133, t: 1, n: '王牌周礼', r: amountsOf('1:1980;1013:20;1022:20') },
];
const market = inRound(MARKET, 'weekMarket', () => ({ hb: {} as Counts }));
activity(MARKET, {
  template: { n: '每周集市' }, runs: { lasts: WEEK, every: WEEK },
  record: (role) => ({ pt: GIFTS.map((gift) => ({ ...gift, v: worthOf(gift.r) })), hb: market(role).hb, rms: Math.ceil((phaseOf(role, MARKET).since + WEEK * DAY - role.world.now()) / 1000) }),
});
on(2138, (role, { index }) => {
  mustRun(role, MARKET);
  const { ty, pid, t, r } = GIFTS.find(({ idx }) => idx === index) ?? refuse(NOT_POSSIBLE);
  const { hb } = market(role);
  if (ty === 2 || (hb[index] ?? 0) >= t) refuse(NOT_POSSIBLE);
  if (ty === 1) pay(role, [amountOf(String(pid))]);
  hb[index] = (hb[index] ?? 0) + 1;
  return { hb, ob: grant(role, r) };
});
eventPacks(
  MARKET, GIFTS.flatMap(({ idx, ty, pid, t, r }) => (ty === 2 ? { id: idx, pid: Number(pid), limit: t, awards: r } : [])),
  (role) => market(role).hb, (hb) => ({ hb }),
);

const DEALER = 10061;
/** He changes his goods after so long, and shows so many. */
const STAYS = DAY / 3;
const SHOWN = 6;
const STOCK = ([
  ['1022:2', '1:240', 5, 7], ['1013:1', '1:150', 5, 8], ['1214:1', '1:400', 2, 4], ['1002:10', '1:80', 5, 0], ['1012:10', '2:50000', 3, 0],
  ['1081:2', '1:80', 5, 8], ['1022:10', '5141', 1, 5], ['1013:8', '5142', 1, 5], ['1214:3', '5143', 1, 6], ['1001:50', '1:80', 5, 0],
] as const).map(([item, pri, lim, dis], at) => ({ idx: at + 1, item: amountsOf(item), pri, lim, dis }));

const draw = ({ world }: Role) => {
  const all = STOCK.map(({ idx }) => idx);
  return Array.from({ length: SHOWN }, () => all.splice(Math.floor(world.random() * all.length), 1)[0]);
};
const dealer = inRound(DEALER, 'dealer', (role) => ({ since: role.world.now(), gs: draw(role), hb: {} as Counts }));
const onOffer = (role: Role) => {
  const { gs, hb, since } = dealer(role);
  return { gs, hb, rt: Math.ceil((since + STAYS - role.world.now()) / 1000) };
};
activity(DEALER, {
  template: { n: '神秘补给', dr: 1 }, runs: { lasts: 3, every: 14 }, record: (role) => ({ cnf: STOCK, ...onOffer(role) }),
  begins: (role) => void dealer(role),
});
watchClock((role) => {
  if (!isOpen(role, DEALER)) return;
  const state = dealer(role);
  if (role.world.now() - state.since < STAYS) return;
  Object.assign(state, { since: role.world.now(), gs: draw(role), hb: {} });
  refresh(role, DEALER, onOffer(role));
});
const find = (role: Role, id: number) => {
  mustRun(role, DEALER);
  return (dealer(role).gs.includes(id) && STOCK.find(({ idx }) => idx === id)) || refuse(NOT_POSSIBLE);
};
on(2245, (role, { id, num }) => {
  const { item, pri, lim } = find(role, id);
  const { hb } = dealer(role);
  if (!pri.includes(':')) refuse(NOT_POSSIBLE);
  return { ob: sell(role, hb, id, num, { limit: lim, gives: item[0], costs: amountOf(pri) }), hb };
});
for (const { idx, item, pri, lim } of STOCK.filter((one) => !one.pri.includes(':'))) {
  product(Number(pri), {
    check: (role) => void ((find(role, idx) && (dealer(role).hb[idx] ?? 0) >= lim) && refuse(NOT_POSSIBLE)),
    deliver(role) {
      const { hb } = dealer(role);
      hb[idx] = (hb[idx] ?? 0) + 1;
      refresh(role, DEALER, { hb, ob: grant(role, item) });
      return [];
    },
  });
}
