import type { GunFightCampRecord, GunFighterRecord } from '../../../../src/pvp/gunFight/GunFightRecord.ts';
import { setting, table } from '../../../tables.ts';
import { neighbour } from '../../crowd.ts';
import { DAY, push, type Role, SECOND, type World } from '../../game.ts';
import { chance, personOf } from '../../people.ts';
import { type Battle, battleOf, campOf, endOf, lookers, newBattle, Phase, type Soldier, troopsOf } from './battles.ts';
import { conclude } from './outcome.ts';
import { rankingOf, rankRecord, serverName } from './ranks.ts';

/** The battle is played in steps: in each one a figure can walk one cell. */
const STEP = 2 * SECOND;
const FORGOTTEN = 2 * DAY;
/** Before somebody can join a lane again. */
export const REST = { fallen: 15 * SECOND, through: 6 * SECOND, joined: 10 * SECOND } as const;
/** Invented players rest so much longer, by chance. */
const IDLE = 40 * SECOND;
/** Who has come through is seen in the enemy's building so long. */
const LINGERS = 2 * STEP;
const SCORE = { kill: 5, streak: 1, mostStreak: 10, fallen: 1, through: 20 } as const;
const LOSS = { kill: 3, through: 9 } as const;
/** Of whole health, for equal ones; the stronger hits harder up to a limit. */
const HIT = { least: 0.2, more: 0.3, weakest: 0.6, strongest: 1.7 } as const;
const STREAK = 3;
/** Invented players on one lane of a camp. */
const MOST = 5;
/** For so long a camp sends nobody to some of its lanes: there the enemy comes through. */
const SURGE = 24 * SECOND;
const BARE = 0.3;
const KEPT = 60;
const SUPPLIES = { every: 60 * SECOND, count: 3, takenAfter: 9 * SECOND } as const;
export const Effect = { healed: 1, armed: 2, shielded: 3 } as const;
const CAMPS = { 1: '苍龙阵营', 2: '猛虎阵营' } as Readonly<Record<number, string>>;
const RED = 1;
export const LANES = [1, 2, 3] as const;
const SHOWN = 10;

const nextPhase = (phase: number) => (phase + 1) % (Phase.close + 1);
const number = (name: string) => Number(setting('qhjd_init', name));
export const enemyOf = (camp: number) => 3 - camp;

/** The battle of the two camps, as it goes on by the servers' clock. Invented players fight it whoever watches. */
export class GunFight {
  readonly battle: Battle;
  readonly #cells = number('runningNumber');
  readonly #range = number('attackRange');
  /** Whoever has joined a lane, while a step is played: a day that passes at once has hundreds of steps. */
  #joined: [string, Soldier][] | undefined;

  constructor(readonly world: World) {
    this.battle = battleOf(world);
  }

  /** The battle up to now. */
  static of(world: World): GunFight {
    return new GunFight(world).goOn();
  }

  goOn(): this {
    const { battle, world } = this;
    const now = world.now();
    const before = battle.phase;
    // battles that nobody has seen for days are forgotten
    if (now - battle.ends > FORGOTTEN) this.enter(Phase.notStart, now);
    for (;;) {
      if (battle.phase === Phase.open) this.#fightTo(Math.min(now, battle.ends));
      // a camp without morale has ended it by now
      if (now < battle.ends) break;
      this.enter(nextPhase(battle.phase), battle.ends);
    }
    if (before !== battle.phase) this.tellPhase();
    return this;
  }

  enter(phase: number, now: number): void {
    const { battle, world } = this;
    if (phase === Phase.notStart) Object.assign(battle, newBattle(battle.number + 1));
    Object.assign(battle, { phase, since: now, ends: endOf(phase, now) });
    if (phase === Phase.prepare) this.#muster(now);
    if (phase === Phase.open) Object.assign(battle, { livedTo: now, suppliedAt: now + SUPPLIES.every / 2 });
    if (phase === Phase.close) conclude(world, battle);
  }

  /** Goes on to a phase at once, through all those between: a battle among them is fought out. */
  bring(phase: number, ms?: number): void {
    const { battle, world } = this;
    do {
      if (battle.phase === Phase.open) this.#fightTo(battle.ends);
      this.enter(nextPhase(battle.phase), world.now());
    } while (battle.phase !== phase);
    if (ms) battle.ends = world.now() + ms;
    this.tellPhase();
  }

  // --- who takes part ---

  soldier(id: number): Soldier {
    return (this.battle.soldiers[id] ??= {
      camp: campOf(this.world, id), lane: 0, cell: 0, hp: 1, kills: 0, streak: 0, score: 0, freeAt: 0, leavesAt: 0, effect: 0, claimed: [],
    });
  }

  /** Invented players come one after the other. */
  #muster(now: number) {
    const { number: round } = this.battle;
    for (const { id } of troopsOf(round)) this.soldier(id).freeAt = now + chance(id, round, 33) * IDLE;
  }

  waiting(camp: number, lane: number): number[] {
    return (this.battle.waiting[`${camp}:${lane}`] ??= []);
  }

  join(id: number, lane: number): void {
    this.leave(id);
    const one = this.soldier(id);
    Object.assign(one, { lane, hp: 1, freeAt: this.world.now() + REST.joined });
    this.waiting(one.camp, lane).push(id);
    this.#joined?.push([String(id), one]);
  }

  leave(id: number): void {
    const one = this.battle.soldiers[id];
    if (!one?.lane) return;
    const list = this.waiting(one.camp, one.lane);
    if (list.includes(id)) list.splice(list.indexOf(id), 1);
    Object.assign(one, { lane: 0, cell: 0, leavesAt: 0 });
  }

  #on(lane: number, camp?: number): [number, Soldier][] {
    return (this.#joined ?? Object.entries(this.battle.soldiers)).filter(([, one]) => one.lane === lane && one.cell && (!camp || one.camp === camp))
      .map(([id, one]): [number, Soldier] => [Number(id), one]).sort(([, a], [, b]) => b.cell - a.cell);
  }

  /** Of a camp on a lane, the foremost first. */
  #ranks(camp: number, lane: number) {
    const ranks = this.#on(lane, camp);
    return camp === RED ? ranks : ranks.reverse();
  }

  /** Somebody stands on every cell: to see what the map bears. */
  crowd(): void {
    const ids = troopsOf(this.battle.number).map(({ id }) => id);
    for (const lane of LANES) {
      for (const [id] of this.#on(lane)) this.leave(id);
      for (let cell = 1; cell <= this.#cells; cell++) {
        const camp = cell <= this.#cells / 2 ? RED : enemyOf(RED);
        const at = ids.findIndex((id) => campOf(this.world, id) === camp);
        const [id] = ids.splice(at, 1);
        this.leave(id);
        Object.assign(this.soldier(id), { lane, cell, hp: 1, leavesAt: 0 });
      }
    }
    this.tellCamps();
  }

  // --- the battle ---

  #fightTo(now: number) {
    const { battle } = this;
    const from = battle.livedTo;
    while (battle.livedTo + STEP <= Math.min(now, battle.ends)) {
      battle.livedTo += STEP;
      this.#step(battle.livedTo);
      if (Math.min(...Object.values(battle.morale)) <= 0) battle.ends = battle.livedTo;
    }
    if (from !== battle.livedTo) this.tellCamps();
  }

  #step(now: number) {
    const turn = Math.floor(now / STEP);
    const { soldiers } = this.battle;
    this.#joined = Object.entries(soldiers).filter(([, one]) => one.lane);
    for (const { id } of troopsOf(this.battle.number)) {
      const one = soldiers[id];
      if (!one || one.lane || one.freeAt > now) continue;
      const lane = 1 + Math.floor(LANES.length * chance(turn, id, 35));
      // they leave room for those who really play
      const isHeld = chance(Math.floor(now / SURGE), one.camp, lane, 53) > BARE;
      if (isHeld && this.waiting(one.camp, lane).length + this.#on(lane, one.camp).length < MOST) this.join(id, lane);
    }
    for (const lane of LANES) {
      // neither camp always moves first
      const first = 1 + ((turn + lane) % 2);
      for (const camp of [first, enemyOf(first)]) this.#advance(camp, lane, now);
      this.#shoot(lane, turn, now);
    }
    this.#joined = undefined;
    this.#supply(now, turn);
  }

  #isNear(a: number, b: number) {
    return Math.abs(a - b) - 1 <= this.#range;
  }

  #advance(camp: number, lane: number, now: number) {
    const ahead = camp === RED ? 1 : -1;
    const [start, end] = camp === RED ? [1, this.#cells] : [this.#cells, 1];
    const enemy = this.#ranks(enemyOf(camp), lane).find(([, one]) => !one.leavesAt)?.[1];
    const taken = new Set(this.#on(lane).map(([, one]) => one.cell));
    for (const [id, one] of this.#ranks(camp, lane)) {
      if (one.leavesAt) {
        if (one.leavesAt > now) continue;
        taken.delete(one.cell);
        this.#retire(id, one, now, REST.through);
        continue;
      }
      const next = one.cell + ahead;
      if (taken.has(next) || (enemy && this.#isNear(one.cell, enemy.cell))) continue;
      taken.delete(one.cell);
      taken.add(next);
      one.cell = next;
      if (next === end) this.#comeThrough(one, now);
    }
    const [next] = this.waiting(camp, lane);
    if (!next || taken.has(start)) return;
    this.waiting(camp, lane).shift();
    this.battle.soldiers[next].cell = start;
  }

  #comeThrough(one: Soldier, now: number) {
    one.leavesAt = now + LINGERS;
    one.score += SCORE.through;
    this.#lose(enemyOf(one.camp), LOSS.through);
  }

  #lose(camp: number, morale: number) {
    this.battle.morale[camp] = Math.max(0, this.battle.morale[camp] - morale);
  }

  /** The foremost of both camps shoot at each other. */
  #shoot(lane: number, turn: number, now: number) {
    const [red, blue] = [RED, enemyOf(RED)].map((camp) => this.#ranks(camp, lane).find(([, one]) => !one.leavesAt));
    if (!red || !blue || !this.#isNear(red[1].cell, blue[1].cell)) return;
    const power = (id: number) => Math.max(1, personOf(this.world, id)?.power ?? 1);
    const share = Math.sqrt(power(red[0]) / power(blue[0]));
    const hit = ([id, by]: [number, Soldier], on: Soldier, strength: number) => {
      const whole = HIT.least + HIT.more * chance(turn, id, lane, 37);
      const armed = by.effect === Effect.armed ? 1.5 : 1;
      const shielded = on.effect === Effect.shielded ? 0.5 : 1;
      on.hp -= whole * Math.min(HIT.strongest, Math.max(HIT.weakest, strength)) * armed * shielded;
    };
    hit(red, blue[1], share);
    hit(blue, red[1], 1 / share);
    // of two who fall together the one with more left has won
    const [loser, winner] = red[1].hp < blue[1].hp ? [red, blue] : [blue, red];
    if (loser[1].hp > 0) return;
    winner[1].hp = Math.max(winner[1].hp, 0.05);
    this.#fall(loser, winner, now);
  }

  #fall([id, loser]: [number, Soldier], [by, winner]: [number, Soldier], now: number) {
    winner.kills++;
    winner.streak++;
    winner.score += SCORE.kill + Math.min(SCORE.mostStreak, (winner.streak - 1) * SCORE.streak);
    loser.score += SCORE.fallen;
    this.#lose(loser.camp, LOSS.kill);
    const side = (one: number, { camp }: Soldier) => {
      const { name = '', sid = 0, head = 0 } = personOf(this.world, one) ?? {};
      return { c: camp, name, sName: serverName(sid), icon: head };
    };
    this.battle.fights.unshift({ atk: side(by, winner), def: side(id, loser), win: winner.camp, ids: [by, id] });
    this.battle.fights.splice(KEPT);
    this.#retire(id, loser, now, REST.fallen);
    Object.assign(loser, { streak: 0, effect: 0 });
  }

  #retire(id: number, one: Soldier, now: number, rest: number) {
    this.leave(id);
    one.freeAt = now + rest + (neighbour(id) ? IDLE * chance(now / STEP, id, 39) : 0);
    const role = lookers(this.world).find((other) => other.id === id);
    if (role) push(role, 5109, { st: 0, fcd: Math.max(0, one.freeAt - this.world.now()) });
  }

  // --- supplies ---

  #supply(now: number, turn: number) {
    const { battle } = this;
    if (now >= battle.suppliedAt) {
      battle.suppliedAt = now + SUPPLIES.every;
      this.drop();
    }
    // invented players take what nobody else has taken
    if (now < battle.suppliedAt - SUPPLIES.every + SUPPLIES.takenAfter) return;
    const left = battle.supplies.find(({ aid }) => !aid);
    const taker = left && Object.entries(battle.soldiers).find(([id, one]) => one.cell && neighbour(Number(id)) && chance(turn, Number(id), 41) < 0.1);
    if (taker) this.take(Number(taker[0]), left);
  }

  drop(): void {
    const { battle, world } = this;
    const kinds = Object.keys(table('qhjd_randonevent')).map(Number);
    const at = Math.floor(world.now() / SECOND);
    battle.supplies = Array.from({ length: SUPPLIES.count }, (_, i) => ({ uuid: `${at}-${i}`, tid: kinds[Math.floor(chance(at, i, 43) * kinds.length)], aid: 0 }));
    for (const role of lookers(world)) push(role, 5109, { events: battle.supplies });
  }

  take(id: number, event: Battle['supplies'][number]): void {
    event.aid = id;
    const one = this.soldier(id);
    one.effect = event.tid;
    if (event.tid === Effect.healed) one.hp = 1;
    for (const role of lookers(this.world)) push(role, 5101, { e: { uuid: event.uuid } });
  }

  // --- what players are told ---

  campRecord(camp: number): GunFightCampRecord {
    const servers = new Set(Object.entries(this.battle.soldiers).filter(([, one]) => one.camp === camp).map(([id]) => personOf(this.world, Number(id))?.sid ?? 0));
    return {
      c: camp, cn: CAMPS[camp], svrn: [...servers].sort((a, b) => a - b).map(serverName).join('、'), mira: this.battle.morale[camp],
      rvo: LANES.map((lane) => {
        const there = this.#on(lane, camp);
        const ws = [...this.waiting(camp, lane)];
        return { s: lane, an: there.length + ws.length, ws, pvo: Object.fromEntries(there.map(([id, one]) => [one.cell, this.#fighter(id, one)])) };
      }),
    };
  }

  #fighter(id: number, { hp, streak, effect }: Soldier): GunFighterRecord {
    const { name = '', looks = {} } = personOf(this.world, id) ?? {};
    const isOnStreak = streak >= STREAK;
    return {
      aid: id, name, ap: looks, md: looks[4] ?? 100_001, killer: isOnStreak ? 1 : 0, mk: streak, hp: Math.max(0, Math.round(hp * 100) / 100), bfId: effect,
    };
  }

  get camps(): Record<number, GunFightCampRecord> {
    return { 1: this.campRecord(1), 2: this.campRecord(2) };
  }

  /** How the role stands, and the best. */
  ownRecord({ id }: Role) {
    const one = this.soldier(id);
    const live = (value: 'kills' | 'score') => ({
      rvos: rankingOf(this.world, this.battle, value).slice(0, SHOWN), me: rankRecord(this.world, id, one, value),
    });
    return { st: one.lane ? 1 : 0, ...(one.lane && { r: one.lane }), psc: one.score, pw: one.claimed, tenRes: live('kills'), tkr: live('score') };
  }

  tellCamps(): void {
    const roles = lookers(this.world);
    if (!roles.length) return;
    const camps = Object.values(this.camps);
    for (const role of roles) {
      for (const camp of camps) push(role, 5108, camp);
      push(role, 5109, this.ownRecord(role));
    }
  }

  /** With how the battle has ended for the role, once it has. */
  phaseFor({ id }: Role) {
    const { phase, ends, last, soldiers } = this.battle;
    const outcome = phase === Phase.close && last
      ? { win: soldiers[id]?.camp === last.winner ? 1 : 0, krvos: last.kills, srvos: last.scores, mvp: last.mvp, st: 0 } : {};
    return { s: phase, c: Math.max(0, ends - this.world.now()), ...outcome };
  }

  tellPhase(): void {
    for (const role of this.world.playing()) push(role, 5101, this.phaseFor(role));
    // the end empties the lanes, and a new battle begins with whole morale
    this.tellCamps();
  }
}
