import type { FortBoss } from '../../../src/fort/FortRecords.ts';
import { MessageType } from '../../../src/social/chat/ChatMessage.ts';
import { table } from '../../tables.ts';
import { amountsOf, grant } from '../bag.ts';
import { lineUp, lineUpOf, sideOfPlayer } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { blowFor, bossSide, type Side, totalOf } from '../battle/sides.ts';
import { watchClock } from '../clock.ts';
import { neighbour, neighbours } from '../crowd.ts';
import { HOUR, MINUTE, on, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { sideOf } from '../heroes/heroes.ts';
import { legionOf } from '../legion/legions.ts';
import { ownLegion } from '../legion/membership.ts';
import { levels } from '../campaign/levels.ts';
import { chance, choose, personOf, personOfRole } from '../people.ts';
import { actorOf, sayToLegion } from '../social/chat.ts';
import { areFriends, friends } from '../social/friends.ts';
import { sendMail } from '../social/mail.ts';
import { numberOf, Refusal, secondsUntil, setting, sights } from './common.ts';
import { counts, LineUp, Style, useFight } from './fights.ts';

/** The giant in somebody's fort. */
interface Boss {
  bid: number;
  until: number;
  hp: number;
  attack: number;
  /** Damage by the ids of those who have done it. */
  hits: Record<number, number>;
  /** Whom the owner has called: friends and legion members. */
  open: { friends: boolean; legion: boolean };
  /** When the next one of them strikes. */
  nextHit: number;
}

/** It stays for so long, and the next one comes so much later. */
const STAYS = 3 * HOUR;
const COMES_AFTER = { least: 3 * HOUR, more: 3 * HOUR } as const;
/** After an attack one has to wait; so has who calls their legion. */
const REST = 5 * MINUTE;
const CALL_AGAIN = 5 * MINUTE;
/** Helpers strike in such steps. */
const STRIKES = { least: 3 * MINUTE, more: 6 * MINUTE } as const;
/** A player needs about so many fights to beat it alone. */
const FIGHTS = 5;
/** What one fight does to it, as a multiple of the side's attack. */
const TOUGHNESS = 8;
/** Every so manieth invented player has a boss in a given span of time. */
const SPAN = 6 * HOUR;
const VISITED = 0.4;
const PLACE = 2;
const SIZE = 1.6;
/** Each shows himself in it. */
const GREAT_SKILL: Record<number, number> = { 1: 1251, 2: 1252, 3: 1253 };
const SHOWN = 20;
const CALL = 3;

const bosses = shared('fortBosses', () => ({ of: {} as Record<number, Boss | undefined> }));
const watch = part('fortBossWatch', ({ world }) => ({
  nextAt: world.now() + 10 * MINUTE,
  /** Until when the player has to wait, by the boss's owner; when they can call the legion again. */
  rest: {} as Record<number, number>,
  callAt: 0,
}));

export const isBossOpen = (passed: number) => passed >= numberOf('BOSSOpen');
const damageTo = ({ hits }: Boss) => Object.values(hits).reduce((sum, damage) => sum + damage, 0);
const hurtOf = (boss: Boss) => Math.min(1, damageTo(boss) / boss.hp);

function newBoss(world: World, side: Side, until: number, about: number): Boss {
  const bids = Object.keys(table('fort_bosskillrewards')).map(Number);
  return {
    bid: choose(bids, about, world.now() / HOUR), until, hp: Math.round(totalOf(side, 'attack') * TOUGHNESS * FIGHTS),
    attack: Math.round(blowFor(side)), hits: {}, open: { friends: false, legion: false }, nextHit: world.now() + MINUTE,
  };
}

/** The boss in somebody's fort, as long as it is there. */
export function bossAt(world: World, owner: number): Boss | undefined {
  const { of } = bosses(world);
  const now = world.now();
  if (of[owner] && of[owner].until <= now) delete of[owner];
  const one = neighbour(owner);
  if (!one || !isBossOpen(one.passed)) return of[owner];
  const late = Math.floor(chance(owner) * SPAN);
  const begins = Math.floor((now - late) / SPAN) * SPAN + late;
  const isThere = now < begins + STAYS && chance(owner, begins / HOUR) < VISITED;
  if (!of[owner] && isThere) {
    of[owner] = { ...newBoss(world, sideOfPlayer(world, owner), begins + STAYS, owner), open: { friends: true, legion: true }, nextHit: begins };
  }
  if (of[owner]) letHelpersStrike(world, owner, of[owner]);
  return of[owner];
}

/** Whom the owner has called, and who may come: invented ones, those who play decide themselves. */
function helpersOf(world: World, owner: number, { open }: Boss): number[] {
  const role = world.find(owner);
  if (!role) return neighbours().filter(({ passed }) => isBossOpen(passed)).map(({ id }) => id);
  const members = legionOf(world, owner)?.members.map(({ id }) => id) ?? [];
  return [...new Set([...(open.friends ? friends(role).friends : []), ...(open.legion ? members : [])])].filter((id) => neighbour(id));
}

/** Makes up for the time since somebody last looked. Answers whether anybody has come. */
function letHelpersStrike(world: World, owner: number, boss: Boss): boolean {
  const now = world.now();
  let hasCome = false;
  while (boss.nextHit <= now && hurtOf(boss) < 1) {
    const at = boss.nextHit / SECOND;
    const helpers = helpersOf(world, owner, boss);
    if (!helpers.length) {
      boss.nextHit = now + STRIKES.least;
      break;
    }
    const id = choose(helpers, at, owner);
    hit(world, owner, boss, id, Math.round(boss.hp * (0.01 + 0.04 * chance(at, id))));
    boss.nextHit += STRIKES.least + STRIKES.more * chance(at, owner);
    hasCome = true;
  }
  return hasCome;
}

/** Whoever strikes last ends it: all who took part are paid by what they have done. */
function hit(world: World, owner: number, boss: Boss, by: number, damage: number) {
  const before = hurtOf(boss);
  boss.hits[by] = (boss.hits[by] ?? 0) + Math.min(damage, boss.hp - damageTo(boss));
  if (before >= 1 || hurtOf(boss) < 1) return;
  const { bossname, deadrewards } = table('fort_bosskillrewards')[boss.bid];
  for (const [rank, id] of rankedOf(boss).entries()) {
    const role = world.find(id);
    const row = Object.values(table('fort_bosshurtrank')).find(({ rankrate }) => {
      const [from, to] = rankrate.split(',').map(Number);
      return from <= rank + 1 && rank + 1 <= to;
    });
    if (role && row) sendMail(role, { t: `讨伐${bossname}`, c: `${bossname}已被击破，你的伤害名列第 ${rank + 1} 名，这是你的奖励。`, att: amountsOf(row.deadrankrewards) });
  }
  const role = world.find(owner);
  if (role && by !== owner) sendMail(role, { t: `${bossname}已被击破`, c: '战友们替你守住了要塞，战利品请收好。', att: amountsOf(deadrewards) });
}

const rankedOf = ({ hits }: Boss) => Object.keys(hits).map(Number).sort((a, b) => hits[b] - hits[a]);

/** The boss as the role sees it; the client also wants to be told that there is none. */
export function bossRecord(role: Role, owner: number): FortBoss {
  const { world } = role;
  const boss = bossAt(world, owner);
  if (!boss) return { bid: 0, bcd: 0, acd: 0, ath: 0, bhr: [] };
  const bhr = rankedOf(boss).slice(0, SHOWN).map((id, index) => {
    const { name, power } = personOf(world, id)!;
    return { r: index + 1, n: name, s: String(power), h: String(boss.hits[id]) };
  });
  return { bid: boss.bid, bcd: secondsUntil(world, boss.until), acd: secondsUntil(world, watch(role).rest[owner] ?? 0), ath: hurtOf(boss), bhr };
}

/** Whether friends (0) and legion members (1) of the owner may fight their boss. */
export function callsOf(world: World, owner: number): Record<string, number> {
  const { open } = bossAt(world, owner) ?? {};
  return { 0: open?.friends ? 1 : 0, 1: open?.legion ? 1 : 0 };
}

export const bossTime = (world: World, owner: number) => {
  const boss = bossAt(world, owner);
  return boss && hurtOf(boss) < 1 ? secondsUntil(world, boss.until) : 0;
};

function sideOfBoss(boss: Boss): Side {
  const { bossname: name, bossskin: skin } = table('fort_bosskillrewards')[boss.bid];
  const { hp, attack } = boss;
  const one = { p: PLACE, name, quality: 6, head: table('skin_base')[skin].headicon, skin, size: SIZE, skills: [1101, GREAT_SKILL[boss.bid]] };
  return { ...bossSide(one, { hp, now: Math.max(1, hp - damageTo(boss)), attack }), power: Math.round(hp / 4 + attack * 3) };
}

lineUp(LineUp.boss, ({ world }, key) => {
  const boss = bossAt(world, Number(key));
  return boss && lineUpOf(sideOfBoss(boss), () => ({ lv: 60, a: 3, s: 5 }));
});

function fightBoss(role: Role, owner: number) {
  const { world, id } = role;
  const boss = bossAt(world, owner);
  const { rest } = watch(role);
  if (!boss || hurtOf(boss) >= 1 || (rest[owner] ?? 0) > world.now()) return refuse(Refusal.notPossible);
  useFight(role);
  const side = sideOfBoss(boss);
  const left = Math.max(1, boss.hp - damageTo(boss));
  const { fr, hurt } = battle(role, sideOf(role), { ...side, fighters: side.fighters.map((one) => ({ ...one, now: left })) }, { style: Style.boss });
  hit(world, owner, boss, id, Math.round(boss.hp * hurt) - (boss.hp - left));
  rest[owner] = world.now() + REST;
  const isDown = fr.w === 1;
  const awards = [...amountsOf(setting('BOSSChallenge')), ...(isDown ? amountsOf(table('fort_bosskillrewards')[boss.bid].deadrewards) : [])];
  const other = world.find(owner);
  if (other && owner !== id) push(other, 4528, { ff: { fb: bossRecord(other, owner) } });
  return { fr, ob: grant(role, awards) };
}

on(4519, (role) => ({ ...fightBoss(role, role.id), ff: { ...counts(role), fb: bossRecord(role, role.id) } }));

on(4530, (role, { target }) => {
  const owner = Number(target);
  const calls = callsOf(role.world, owner);
  const legion = legionOf(role.world, role.id);
  const isCalled = (calls[0] && areFriends(role, owner)) || (calls[1] && legion && legion === legionOf(role.world, owner));
  if (owner === role.id || !isCalled) refuse(Refusal.notPossible);
  return { ...fightBoss(role, owner), ff: counts(role) };
});

on(4510, (role, { fid }) => ({ ff: { fb: bossRecord(role, Number(fid)) } }));

/** The friend or comrade whose boss stands best: the player is asked to help there. */
on(4529, (role) => {
  const { world, id: own } = role;
  if (!isBossOpen(levels(role).passed)) return {};
  const members = legionOf(world, own)?.members.map(({ id }) => id) ?? [];
  const calling = [...new Set([...friends(role).friends, ...members])].filter((id) => id !== own && bossTime(world, id) > 0)
    .filter((id) => callsOf(world, id)[areFriends(role, id) ? 0 : 1]);
  const [worst] = calling.toSorted((a, b) => hurtOf(bossAt(world, a)!) - hurtOf(bossAt(world, b)!));
  return worst ? { ab: { k: worst, v: hurtOf(bossAt(world, worst)!) }, bcd: bossTime(world, worst) } : {};
});

on(4537, (role, { set }) => {
  const { world, id } = role;
  const boss = bossAt(world, id) ?? refuse(Refusal.notPossible);
  const [toFriends, toLegion] = String(set).split(':').map(Number);
  if (toFriends) boss.open.friends = true;
  if (toLegion) {
    const legion = ownLegion(role);
    const data = watch(role);
    if (data.callAt > world.now()) refuse(Refusal.notPossible);
    data.callAt = world.now() + CALL_AGAIN;
    boss.open.legion = true;
    sayToLegion(world, legion, { t: MessageType.shared, s: id, sAct: actorOf(personOfRole(role)), temp: CALL, f: [], q: [], share: { aid: id } });
  }
  for (const other of world.playing()) if (sights(other).visited === id) push(other, 4526, { mg: { tia: callsOf(world, id) } });
  return { ff: { fb: bossRecord(role, id) }, scd: callAgain(role) };
});

export const callAgain = (role: Role) => secondsUntil(role.world, watch(role).callAt);

/** A boss comes into the role's fort. */
export function bringBoss(role: Role) {
  const { world, id } = role;
  bosses(world).of[id] = newBoss(world, sideOf(role), world.now() + STAYS, id);
  delete watch(role).rest[id];
  watch(role).nextAt = world.now() + STAYS + COMES_AFTER.least + COMES_AFTER.more * chance(world.now() / SECOND, id);
  push(role, 4528, { ff: { fb: bossRecord(role, id) } });
}

watchClock((role) => {
  const { world, id } = role;
  if (!isBossOpen(levels(role).passed)) return;
  if (watch(role).nextAt <= world.now()) bringBoss(role);
  const wasThere = Boolean(bosses(world).of[id]);
  const boss = bossAt(world, id);
  if ((wasThere && !boss) || (boss && letHelpersStrike(world, id, boss))) push(role, 4528, { ff: { fb: bossRecord(role, id) } });
});
