import type { SweepFigures, WorldBossBody } from '../../../src/fort/spaceTime/SpaceTimeModel.ts';
import { SpaceTimeRankKind, SpaceTimeRankSwitch, SpaceTimeState } from '../../../src/core/kinds/featureKinds.ts';
import { keyValues } from '../../../src/core/tables/keyValues.ts';
import { Channel } from '../../../src/social/chat/ChatMessage.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { lineUp, lineUpOf } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { blowFor, bossSide, type Side } from '../battle/sides.ts';
import { lookAtAll, secondsUntil, watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { daily, on, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { sideOf } from '../heroes/heroes.ts';
import { lendFlag } from '../legion/flags.ts';
import { chance, choose, type Person, personOf } from '../people.ts';
import { player } from '../player.ts';
import { ranking } from '../pvp/rankings.ts';
import { eventChannel, eventTalk, sayAtEvent } from '../social/chat.ts';
import { sendMail } from '../social/mail.ts';
import { isOpenTo, rivals } from './rivals.ts';
import { BOSS_RUMOURS, BOSS_SHOUTS } from './shouts.ts';
import { type Phase, Timetable } from './Timetable.ts';

const SYSTEM = 55;
const STYLE = 14;
const LINE_UP = 1;
const BATTLE = 5501;
const Ranking = { challenges: 10, damage: 11 } as const;
const Refusal = { notPossible: 1001, usedUp: 1101 } as const;
const STATES: Record<Phase, number> = { before: SpaceTimeState.PREPARE, open: SpaceTimeState.OPEN, after: SpaceTimeState.CLOSE };

const BOSS = { name: '熔炉巨像', skin: 310_590, head: 'head_boss_colossus_png', size: 0.92, skills: [1102, 1210], p: 4, stands: 101, quality: 6 };
/** His health lies in as many layers. */
const LAYERS = 3;
/** No fight takes so much of a layer. */
const MOST_OF_LAYER = 0.25;
/** Invented players strike so often while the event lasts, and would need this share of it for him alone. */
const STRIKES = 900;
const FALLS_AT = 0.85;
/** What one of them does, for each point of their power: about as much as who really plays. */
const WORTH = 0.7;
/** Nobody kills him alone with fewer fights: for stronger players he is stronger, and so are their rivals. */
const LEAST_FIGHTS = 60;
/** After a challenge and after a sweep, in seconds. */
const REST = { challenge: 30, sweep: 60 } as const;
/** Somebody shouts every few seconds while they fight, and now and then before. */
const SHOUTS = { open: [4, 7], before: [25, 40], after: [60, 90] } as const;
/** What the legion of who strikes last wears on its flag. */
const FIREWORKS = 106;
/** The client hears of the boss's health so often. */
const NEWS = 4 * SECOND;

const setting = (name: keyof Tables['worldboss_init']) => String(settingOf('worldboss_init', name));
const times = new Timetable('worldBossHours', 5701);

interface Hits { damage: number; times: number }
interface Fall { by: number; at: number }

/** What all servers share: the present boss, or the last one. */
const boss = shared('worldBoss', () => ({
  opens: 0, ends: 0, hp: 0,
  /** The share of his health that is gone. */
  gone: 0, strength: 1, hits: {} as Record<number, Hits>, struck: 0, fall: undefined as Fall | undefined, isPaid: true, nextShout: 0,
}));
const own = part('worldBoss', () => ({
  day: 0, sweeps: 0, bullets: 1, skips: 0, panels: { [SpaceTimeRankKind.DEMAGE]: 0, [SpaceTimeRankKind.CHALLENGE]: 0 } as Record<number, number>,
  fightsAt: 0, sweepsAt: 0, rates: [] as number[],
  /** What the client knows: the phase, and when it last heard of the boss. */
  told: '', toldAt: 0,
}));
const today = daily(own, () => ({ sweeps: 0 }));

/** Enough for the invented players to bring him down shortly before the end. */
function hpOfBoss(): number {
  const all = rivals(SYSTEM);
  const each = all.reduce((sum, { power }) => sum + power, 0) / all.length;
  return Math.round(each * WORTH * STRIKES * FALLS_AT);
}

/** What was done to him so far stays what it was, for those who did it as for him. */
function measure(world: World, { power }: Side) {
  const data = current(world);
  const hp = hpOfBoss();
  const strength = (power * WORTH * LEAST_FIGHTS) / hp;
  if (strength > data.strength) Object.assign(data, { strength, hp: Math.round(hp * strength) });
}

const leftOf = ({ hp, gone }: { hp: number; gone: number }) => Math.round(hp * (1 - gone));

/** The boss as he stands now: invented players have gone on since somebody last looked. */
function current(world: World) {
  const data = boss(world);
  const turn = times.turnOf(world);
  if (data.opens !== turn.opens) {
    finish(world);
    Object.assign(data, { ...turn, hp: hpOfBoss(), gone: 0, strength: 1, hits: {}, struck: 0, fall: undefined, isPaid: false });
  }
  data.ends = turn.ends;
  if (world.now() >= data.ends) finish(world);
  else strikeUntil(world, world.now());
  return data;
}

function finish(world: World) {
  const data = boss(world);
  if (data.isPaid) return;
  strikeUntil(world, Math.min(data.ends, world.now()));
  data.isPaid = true;
  payAll(world);
}

function strikeUntil(world: World, time: number) {
  const data = boss(world);
  const step = (data.ends - data.opens) / STRIKES;
  for (; !data.fall && data.opens + (data.struck + 1) * step <= time; data.struck++) {
    const about = [data.struck, data.opens / SECOND];
    const { id, power } = choose(rivals(SYSTEM), ...about);
    hit(world, id, Math.round(power * WORTH * data.strength * (0.8 + 0.4 * chance(...about, 3))), data.opens + (data.struck + 1) * step);
  }
}

/** Answers the share of his health that it has taken. Whoever strikes last has killed him. */
function hit(world: World, by: number, damage: number, at = world.now()): number {
  const data = boss(world);
  const hits = (data.hits[by] ??= { damage: 0, times: 0 });
  const taken = Math.min(damage, leftOf(data));
  const share = taken / data.hp;
  hits.damage += taken;
  hits.times++;
  data.gone += share;
  if (!leftOf(data)) data.fall = { by, at };
  return share;
}

// what he brings

/** "1#1:99999%1:500,2:300": there is one type of boss, and one band. */
const awardsOf = (name: 'killAwards' | 'joinAwards' | 'hurtAwards') => amountsOf(setting(name).split('%')[1].replaceAll(',', ';'));

function payAll(world: World) {
  const data = boss(world);
  if (data.fall) lendFlag(world, data.fall.by, FIREWORKS);
  const players = Object.keys(data.hits).map(Number);
  const rankOf = (id: number, of: keyof Hits) => players.filter((other) => data.hits[other][of] > data.hits[id][of]).length + 1;
  for (const id of players) {
    const role = world.find(id);
    if (!role) continue;
    sendMail(role, { t: '世界首领参战奖励', c: `感谢你与各区服的战友并肩对抗${BOSS.name}。`, att: awardsOf('joinAwards') });
    for (const [name, of, title] of [['worldboss_damagerank', 'damage', '伤害'], ['worldboss_challengerank', 'times', '挑战']] as const) {
      const rank = rankOf(id, of);
      const row = Object.values(table(name)).find(({ rank: last }) => rank <= last);
      if (row) sendMail(role, { t: `世界首领${title}排行奖励`, c: `你在${title}排行中名列第 ${rank} 名。`, att: amountsOf(row.rankawards) });
    }
  }
}

for (const [type, of] of [[Ranking.damage, 'damage'], [Ranking.challenges, 'times']] as const) {
  ranking(type, {
    own: ({ world, id }) => current(world).hits[id]?.[of] ?? 0,
    of: ({ id }, world) => boss(world).hits[id]?.[of] ?? 0,
  });
}

// what the client is told

/** Health in layers: what is left of the last one, and what lies above it. */
function healthOf(world: World): WorldBossBody {
  const data = current(world);
  const layers = (LAYERS * leftOf(data)) / data.hp;
  const killer = data.fall && personOf(world, data.fall.by);
  return {
    ath: Math.min(1, layers), p: Math.max(0, layers - 1),
    bk: killer && data.fall ? killedBy(killer, data.fall.at) : 0,
  };
}

const killedBy = ({ id, sid, name, power, head }: Person, at: number) => ({ aid: id, sid, sn: `S${sid}`, n: name, s: String(power), t: at, i: head });

/** What the role has done, and where that puts it: others go on, too. */
function ranksOf({ world, id }: Role): WorldBossBody {
  const { hits } = current(world);
  const mine = hits[id] ?? { damage: 0, times: 0 };
  const rankOf = (of: keyof Hits) => (mine[of] ? Object.values(hits).filter((other) => other[of] > mine[of]).length + 1 : 0);
  return { h: String(mine.damage), hr: rankOf('damage'), n: mine.times, nr: rankOf('times') };
}

function ownOf(role: Role): WorldBossBody {
  const { world } = role;
  const { fightsAt, sweepsAt, sweeps, rates } = today(role);
  return { fcd: secondsUntil(world, fightsAt), scd: secondsUntil(world, sweepsAt), sn: sweeps, a: rates, ...ranksOf(role) };
}

function stateOf(role: Role): WorldBossBody {
  const { world } = role;
  const { opens, ends } = current(world);
  const phase = times.phaseOf(world);
  const { bullets, skips, panels } = own(role);
  const cd = { before: opens - world.now(), open: ends - world.now(), after: 0 }[phase];
  return { s: STATES[phase], cd, bid: BATTLE, bt: 1, ao: 0, b: bullets, j: skips, rs: panels, ...healthOf(world), ...ownOf(role) };
}

/** What the client has heard with this. */
function told(role: Role): WorldBossBody {
  const { world } = role;
  if (isOpenTo(role, SYSTEM)) measure(world, sideOf(role, SYSTEM));
  const state = stateOf(role);
  Object.assign(own(role), { told: phaseKey(world), toldAt: world.now() });
  return state;
}

const phaseKey = (world: World) => `${times.phaseOf(world)} ${times.turnOf(world).opens}`;

on(4761, told);
on(4762, told);

watchClock((role) => {
  const { world } = role;
  current(world);
  letShout(world);
  if (!isOpenTo(role, SYSTEM)) return;
  const data = own(role);
  // whoever has not loaded it yet is told by the load
  if (data.told && data.told !== phaseKey(world)) push(role, 4767, told(role));
  // nobody shall pay to fight sooner against a boss who has just fallen
  else if (data.told && times.phaseOf(world) === 'open' && (world.now() - data.toldAt >= NEWS || (current(world).fall?.at ?? 0) > data.toldAt)) {
    data.toldAt = world.now();
    push(role, 4768, { ...healthOf(world), ...ranksOf(role) });
  }
});

// fights

/** The battle's bar is the present layer, as the client's number is. */
function sideOfBoss(data: { hp: number; gone: number }, attack: number): Side {
  const layer = data.hp / LAYERS;
  const left = Math.max(1, leftOf(data));
  const ofLayer = left - layer * (Math.ceil(left / layer) - 1);
  // a fight that may break through the layer goes on with the next one: he falls only with the last
  const breaksThrough = left > layer && ofLayer < layer * MOST_OF_LAYER;
  const [hp, now] = breaksThrough ? [(layer * left) / ofLayer, left] : [layer, ofLayer];
  return { ...bossSide(BOSS, { hp: Math.ceil(hp), now: Math.ceil(now), attack }), power: data.hp };
}

lineUp(LINE_UP, ({ world }, key) => (Number(key) === BATTLE ? lineUpOf(sideOfBoss(current(world), 1), () => ({ lv: 100, a: 5, s: 5 })) : undefined));

function mustFight(role: Role) {
  const data = current(role.world);
  if (!isOpenTo(role, SYSTEM) || times.phaseOf(role.world) !== 'open' || data.fall) refuse(Refusal.notPossible);
  return data;
}

/** Some fights in a row, as long as he lives. */
function strike(role: Role, count: number) {
  const { world, id } = role;
  const data = mustFight(role);
  const side = sideOf(role, SYSTEM);
  const attack = blowFor(side);
  const reports = [];
  const rates: number[] = [];
  while (reports.length < count && !data.fall) {
    const { fr } = battle(role, side, sideOfBoss(data, attack), { style: STYLE });
    reports.push(fr);
    rates.push(Number(hit(world, id, Math.round(fr.aa.d ?? 0)).toFixed(6)));
  }
  own(role).rates = rates;
  const won: Amount[] = [...reports.flatMap(() => awardsOf('hurtAwards')), ...(data.fall?.by === id ? awardsOf('killAwards') : [])];
  return { reports, ob: grant(role, keyValues.sumListStrItem(won)) };
}

on(4763, (role) => {
  const { world } = role;
  mustFight(role);
  const data = today(role);
  if (data.fightsAt > world.now()) refuse(Refusal.notPossible);
  const { reports: [fr], ob } = strike(role, 1);
  data.fightsAt = world.now() + REST.challenge * SECOND;
  return { fr, ob, ...ownOf(role), ...healthOf(world) };
});

const sweepsOf = (role: Role) => setting('mopVip').split(';').map((pair) => pair.split(':').map(Number))
  .findLast(([vip]) => player(role).vip >= vip)?.[1] ?? 0;

on(4764, (role) => {
  const { world } = role;
  mustFight(role);
  const data = today(role);
  if (data.sweeps >= sweepsOf(role)) refuse(Refusal.usedUp);
  if (data.sweepsAt > world.now()) refuse(Refusal.notPossible);
  pay(role, [amountOf(setting('mopCost'))]);
  const { reports, ob } = strike(role, Number(setting('mopNum')));
  data.sweeps++;
  data.sweepsAt = world.now() + REST.sweep * SECOND;
  return { fsv: { ...figuresOf(reports), ob }, ...ownOf(role), ...healthOf(world) };
});

/** What the units have done in all of the fights together. */
function figuresOf(reports: ReturnType<typeof battle>['fr'][]): SweepFigures {
  const [{ aa, pa }] = reports;
  const all = reports.reduce((sum, { aa: { d = 0 } }) => sum + d, 0);
  const sm = Object.fromEntries(Object.entries(aa.sm ?? {}).map(([uid, unit]) => {
    const d = reports.reduce((sum, report) => sum + (report.aa.sm?.[uid]?.d ?? 0), 0);
    return [uid, { ...unit, d, dp: all ? d / all : 0 }];
  }));
  const best = Object.values(sm).toSorted((a, b) => b.d - a.d)[0];
  return { n: best.n, h: best.d, p: best.dp, qa: best.qa, i: best.ic, all, w: reports.at(-1)!.w, an: aa.n ?? '', pn: pa.n ?? '', sm, sb: pa.sm };
}

/** Waits that the player pays to end: not when there is nobody to fight after them. */
for (const [opcode, key, price] of [[4769, 'fightsAt', 'challengeCost'], [4771, 'sweepsAt', 'mopClearCost']] as const) {
  on(opcode, (role) => {
    mustFight(role);
    const data = today(role);
    if (data[key] > role.world.now()) pay(role, [amountOf(setting(price))]);
    data[key] = 0;
    return ownOf(role);
  });
}

// switches

on(4765, (role, { ty }) => {
  own(role).bullets = ty === 1 ? 1 : 0;
  return { b: own(role).bullets };
});

on(4766, (role, { ty }) => {
  if (player(role).vip < Number(setting('challengeJump'))) refuse(Refusal.notPossible);
  own(role).skips = ty === 1 ? 1 : 0;
  return { j: own(role).skips };
});

on(4770, (role, { rt, st }) => {
  const { panels } = own(role);
  if (!(rt in panels)) refuse(Refusal.notPossible);
  panels[rt] = st === SpaceTimeRankSwitch.OPEN ? SpaceTimeRankSwitch.OPEN : SpaceTimeRankSwitch.CLOSE;
  return { rs: panels };
});

// talk

eventChannel(Channel.worldBoss, (role) => isOpenTo(role, SYSTEM));

function letShout(world: World) {
  const data = boss(world);
  const now = world.now();
  if (data.nextShout > now) return;
  const phase = times.phaseOf(world);
  const [least, more] = SHOUTS[phase];
  const about = [now / SECOND, eventTalk(world, Channel.worldBoss).length];
  data.nextShout = now + (least + more * chance(...about)) * SECOND;
  const from = personOf(world, choose(rivals(SYSTEM), ...about).id)!;
  sayAtEvent(world, Channel.worldBoss, from, choose(phase === 'before' ? BOSS_RUMOURS : BOSS_SHOUTS, ...about, 7));
}

/**
 * `POST /worldBoss`: `{ "state": "open", "seconds": 600 }` begins a phase, also `prepare` and `closed`; `calendar` gives the
 * hours back. `{ "left": 0.02 }`: so much of his health is left.
 */
command('worldBoss', (world, { state, seconds, left }: { state?: string; seconds?: number; left?: number }) => {
  const phases: Record<string, Phase> = { prepare: 'before', open: 'open', closed: 'after' };
  if (state) times.order(world, phases[state], seconds && seconds * SECOND);
  const data = current(world);
  if (left !== undefined && !data.fall) hit(world, rivals(SYSTEM)[0].id, Math.max(0, leftOf(data) - Math.ceil(left * data.hp)));
  lookAtAll(world);
  return { ...healthOf(world), phase: times.phaseOf(world) };
});
