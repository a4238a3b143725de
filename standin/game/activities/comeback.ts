import { BackState } from '../../../src/activities/comeback/BackState.ts';
import { PayKind } from '../../../src/activities/framework/PayKind.ts';
import { servers } from '../../account/servers.ts';
import { setting, table } from '../../tables.ts';
import { amountsOf, grant, pay } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { DAY, dayOf, on, part, push, refuse, type Role, shared } from '../game.ts';
import { sellsWhile } from '../inventory/shops.ts';
import { product } from '../pay/payments.ts';
import { player, tellAccount } from '../player.ts';
import { sendMail } from '../social/mail.ts';
import { claim } from './parts.ts';

// Who was away for days is welcomed back.

const AWAY = 5;
const LASTS = 10 * DAY;
const NOT_POSSIBLE = 1001;
const NEWEST = Number(servers('').at(-1)!.id);

interface Comeback {
  state: number;
  /** Days on which it logged in since. */
  days: number;
  ends: number;
  hg: number[];
  hb: Record<number, number>;
}
const begin = (state: number, now: number): Comeback => ({ state, days: 1, ends: now + LASTS, hg: [], hb: {} });

const comeback = part('comeback', ({ world }) => (
  { ...begin(BackState.none, 0), last: dayOf(world.now()), /** The last command that it has followed. */ told: 0 }
));
/** What a command has asked of everybody. */
const wanted = shared('comebackWanted', () => ({ number: 0, past: {} as Partial<Comeback> }));

function now(role: Role) {
  const { world } = role;
  const data = comeback(role);
  const { number, past } = wanted(world);
  if (data.told !== number) Object.assign(data, begin(BackState.offered, world.now()), past, { told: number });
  if (data.state === BackState.stays && data.ends <= world.now()) data.state = BackState.none;
  return data;
}

function recordOf(role: Role) {
  const { state, days, ends, hg, hb } = now(role);
  if (state === BackState.none) return { s: state };
  const stays = state === BackState.stays;
  return { s: state, d: stays ? days : 0, hg, hb, hf: stays ? 0 : 1, ...(stays && { ecd: ends - role.world.now() }) };
}

watchClock((role) => {
  const data = now(role);
  const today = dayOf(role.world.now());
  const away = today - data.last;
  if (away === 0) return;
  data.last = today;
  if (data.state === BackState.stays) {
    data.days++;
    push(role, 5133, { d: data.days });
  } else if (away >= AWAY) {
    // they read of it at the next login
    Object.assign(data, begin(BackState.offered, role.world.now()));
  }
});

command('comeback', (world, past) => {
  const all = wanted(world);
  all.number++;
  all.past = past;
  for (const role of world.playing()) push(role, 5133, recordOf(role));
  return past;
});

const staying = (role: Role) => (now(role).state === BackState.stays ? now(role) : refuse(NOT_POSSIBLE));
const isFor = (role: Role, { passlimit }: { passlimit: string }) => {
  const [least, most] = passlimit.split(';').map(Number);
  const { passed } = levels(role);
  return least <= passed && passed <= most;
};

on(5131, recordOf);
on(5139, () => ({}));

on(5134, (role) => {
  const data = now(role);
  if (data.state === BackState.none || role.sid === NEWEST) refuse(NOT_POSSIBLE);
  // what was begun here goes on
  if (data.state === BackState.offered) data.state = BackState.none;
  player(role).leaves = true;
  tellAccount(role, levels(role).passed);
  return { s: data.state };
});

on(5135, (role) => {
  const { world, uid, sid } = role;
  const others = sid === NEWEST ? world.account(uid).roles.filter(({ expand }) => expand.includes('gns')) : [];
  for (const other of others) {
    const old = world.role(uid, other.sid);
    player(old).leaves = false;
    tellAccount(old, levels(old).passed);
  }
  if (others.length) sendMail(role, { t: '新服启程', c: '欢迎来到新的战场，这是为你准备的礼物。', att: amountsOf(setting('return_init', 'newSerGift')) });
  return { s: now(role).state };
});

on(5136, (role) => {
  const data = now(role);
  if (data.state !== BackState.offered) refuse(NOT_POSSIBLE);
  Object.assign(data, begin(BackState.stays, role.world.now()));
  return { ...recordOf(role), ob: grant(role, amountsOf(setting('return_init', 'stayGift'))) };
});

on(5138, (role, { day }) => {
  const { hg, days } = staying(role);
  const row = Object.values(table('return_dayreward')).find((one) => one.day === day && isFor(role, one)) ?? refuse(NOT_POSSIBLE);
  claim(hg, day, day <= days);
  return { d: day, ob: grant(role, amountsOf(row.reward)) };
});

/** Refuses a gift that the role can't have (any more). */
function check(role: Role, id: number) {
  const gift = table('return_returngift')[id] ?? refuse(NOT_POSSIBLE);
  const { hb } = staying(role);
  if (!isFor(role, gift) || (hb[id] ?? 0) >= gift.time) refuse(NOT_POSSIBLE);
  return gift;
}

function give(role: Role, id: number) {
  const { hb } = now(role);
  hb[id] = (hb[id] ?? 0) + 1;
  const tiers = table('return_returngift')[id].reward.split('|').map((tier) => tier.split(','));
  const [, awards] = tiers.findLast(([level]) => Number(level) <= levels(role).passed) ?? [];
  return { hb: { [id]: hb[id] }, ob: grant(role, amountsOf(awards ?? '')) };
}

on(5137, (role, { id }) => {
  const { paytype, pid } = check(role, id);
  if (paytype === PayKind.item) pay(role, amountsOf(pid));
  else if (paytype !== PayKind.free) refuse(NOT_POSSIBLE);
  return give(role, id);
});

for (const { taskid, paytype, pid } of Object.values(table('return_returngift'))) {
  if (paytype === PayKind.free || paytype === PayKind.item) continue;
  product(Number(pid), {
    check: (role) => void check(role, taskid),
    deliver(role) {
      push(role, 5132, give(role, taskid));
      return [];
    },
  });
}

sellsWhile(Number(setting('return_init', 'shopId')), (role) => now(role).state === BackState.stays);
