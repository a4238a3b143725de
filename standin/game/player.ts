import { table } from '../tables.ts';
import { appearance, ownedLooks } from './heroes/appearance.ts';
import { strengthOf } from './attributes.ts';
import { bag, resourceIds } from './bag.ts';
import { onNewDay } from './clock.ts';
import { tell } from './events.ts';
import { dayOf, MINUTE, on, part, push, type Role, ZONE } from './game.ts';
import { unreadNotices } from './social/notices.ts';

/** The role itself: its name, how far it has come, and how strong it is. */
export const player = part('player', (role) => ({
  name: `指挥官${role.id}`,
  gender: 1,
  /** How often it was named. */
  named: 0,
  level: 1,
  vip: 1,
  vipPoints: 0,
  recharged: 0,
  /** How often each product was bought for money. */
  products: {} as Record<number, number>,
  score: 0,
  maxScore: 0,
  /** It is on its way to the newest server. */
  leaves: false,
}));

/** Levels whose gifts were bought, by kind. */
export const vipGifts = part('vipGifts', () => ({ 1: [] as number[], 2: [] as number[] }));

/** What the account server tells of roles: level and stage, and whether a gift waits on the newest server. */
const expandOf = (level: number, stage = 0, leaves = false) => `{lv:${level},st:${stage}${leaves ? ',gns:1' : ''}}`;

/** Keeps the account server's list of roles up to date. */
export function tellAccount(role: Role, stage?: number) {
  const { name, level, leaves } = player(role);
  const account = role.world.account(role.uid);
  const known = account.roles.find(({ sid }) => sid === role.sid);
  const record = { sid: role.sid, name, expand: expandOf(level, stage, leaves) };
  if (known) Object.assign(known, record);
  else account.roles.push(record);
}

/** Tells the present fight score: the client lets it roll. */
export function tellScore(role: Role) {
  push(role, 2002, scores(role));
}

function scores(role: Role) {
  const data = player(role);
  const before = data.score;
  data.score = strengthOf(role);
  if (data.score !== before) tell(role, 'powerChanged', { power: data.score });
  data.maxScore = Math.max(data.maxScore, data.score);
  return { s: data.score, ms: data.maxScore };
}

/** The player has come to a higher level. */
export function setLevel(role: Role, level: number) {
  const data = player(role);
  if (level <= data.level) return;
  data.level = level;
  push(role, 3001, { ua: { l: level } });
}

/** Money paid raises the VIP level. */
export function addVipPoints(role: Role, money: number) {
  const data = player(role);
  const { vip: before } = data;
  data.recharged += money;
  data.vipPoints += money;
  // each level names what the next one needs
  const passed = Object.entries(table('vip_level')).filter(([, row]) => row.rechargelimit && row.rechargelimit <= data.vipPoints);
  data.vip = Math.max(data.vip, ...passed.map(([level]) => Number(level) + 1));
  push(role, 3001, { ua: { v: data.vip, vp: data.vipPoints } });
  push(role, 2002, { r: data.recharged });
  if (data.vip > before) tell(role, 'vipRaised', { vip: data.vip });
}

/** The days since the server has opened and since the role was made. */
function daysOf({ world, created }: Role) {
  const days = dayOf(world.now()) - dayOf(created) + 1;
  return { od: days, crd: days };
}

onNewDay((role) => push(role, 2002, daysOf(role)));

on(2001, (role) => {
  const data = player(role);
  const items = bag(role);
  const aps = ownedLooks(role);
  const { so, hr } = appearance(role);
  const { world, id, sid, created } = role;
  tellAccount(role);
  return {
    id, n: data.name, ge: data.gender, cr: 0, rn: data.named, vg: vipGifts(role),
    l: data.level, v: data.vip, vp: data.vipPoints,
    rl: [...resourceIds].filter((item) => items[item]).map((item) => ({ id: item, c: items[item] })),
    ...scores(role),
    ct: created, sid, sa: `S${sid}`, fl: 0, r: data.recharged, time: world.now(), tz: ZONE / MINUTE, nrp: unreadNotices(role), ...daysOf(role),
    so, aps, hr, rs: data.products,
  };
});
