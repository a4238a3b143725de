import type { LegionWarSceneDelta, LegionWarSceneRecord } from '../../../../src/legion/war/LegionWarRecord.ts';
import { table } from '../../../tables.ts';
import { neighbour } from '../../crowd.ts';
import { DAY, push, refuse, type Role, SECOND, type World } from '../../game.ts';
import { chance, choose } from '../../people.ts';
import { Job, type Legion, legionById, legionOf } from '../legions.ts';
import { rolesOf } from '../membership.ts';
import { endOf, nextPhase, Phase, warNumber, weekdayOf } from './calendar.ts';
import { beats } from './fights.ts';
import {
  beat, birthPlace, buildings, buildRecord, EventKind, eventRecord, frontPlace, isRunning, letHappen, placeBeside, playerRecord, raise,
} from './land.ts';
import { bonusOf, candidates } from './opponents.ts';
import { rewardFactor, scoreRank, settle } from './rewards.ts';
import { type Fighter, isLooking, newWar, type War, warOf } from './wars.ts';

const NO_LEGION = 1001;
const FORGOTTEN = 2 * DAY;
/** A fight is played in steps of this. */
const STEP = 2 * SECOND;
/** An invented member does something about so often, and stays down so long. */
const PACE = 46 * SECOND;
const DOWN = 14 * SECOND;
/** Number of members who wait in the camp when the war begins; the others stand before the first building. */
const IN_CAMP = 9;
/** Who doesn't fight is less tired after so long. */
const RESTED = 60 * SECOND;
const FIRST_EVENT = 45 * SECOND;
const SCORE = { supplies: 4, found: 30 } as const;
/** Free revivals of who didn't sign up. */
const FREE = 1;
/** Invented members who sign up at once, and until the end. */
const SIGNED = { first: 0.2, last: 0.97 } as const;
const STAYS = 30 * SECOND;
const JOINS_EVENT = 0.3;
const FINDS = 0.1;

/** The war of a legion, as it goes on by the servers' clock. Invented members play their part whoever watches. */
export class LegionWar {
  readonly war: War;

  constructor(readonly world: World, readonly legion: Legion) {
    this.war = warOf(world, legion);
  }

  /** The war of the role's legion up to now, or a refusal. */
  static of(role: Role): LegionWar {
    return new LegionWar(role.world, legionOf(role.world, role.id) ?? refuse(NO_LEGION)).goOn();
  }

  goOn(): this {
    const { war, world } = this;
    const now = world.now();
    const before = war.ends;
    // wars that nobody has seen for days are forgotten
    if (now - war.ends > FORGOTTEN) this.enter(Phase.join, now);
    while (now >= war.ends) {
      if (war.phase === Phase.open) this.#fightTo(war.ends);
      this.enter(nextPhase(war.phase), war.ends);
    }
    if (war.phase === Phase.join) this.#signUp((now - war.since) / (war.ends - war.since));
    if (war.phase === Phase.open) this.#fightTo(now);
    // after a day away it may be the same phase of another war
    if (before !== war.ends) this.tellPhase();
    return this;
  }

  /** Begins a phase. */
  enter(phase: number, now: number): void {
    const { war, legion, world } = this;
    if (phase === Phase.join) Object.assign(war, newWar(war.legion, war.number + 1, war.hour));
    Object.assign(war, { phase, since: now, ends: endOf(phase, now, war.hour) });
    if (phase === Phase.join) war.weekday = weekdayOf(war.ends);
    if (phase === Phase.joinEnd) {
      this.#signUp(1);
      if (!legionById(world, war.target)) {
        this.declare(candidates(world, legion)[0]?.lid ?? 0);
        this.tell({ wl: war.target });
      }
    }
    if (phase === Phase.open) this.#begin(now);
    if (phase === Phase.close) settle(world, legion, war);
  }

  /** Goes on to a phase at once, through all those between: a fight among them is fought out. */
  bring(phase: number, ms?: number): void {
    const { war, world } = this;
    do {
      if (war.phase === Phase.open) this.#fightTo(war.ends);
      this.enter(nextPhase(war.phase), world.now());
    } while (war.phase !== phase);
    if (ms) war.ends = world.now() + ms;
    this.tellPhase();
  }

  /** Lets something special happen now, of a kind of `LegionWarEventKind`. */
  bringEvent(kind: number): void {
    const { war, world } = this;
    if (war.phase !== Phase.open) return;
    Object.assign(war, { happening: undefined, happened: kind - 1, happensAt: 0 });
    letHappen(war, world.now());
    this.tellEvent();
  }

  declare(target: number): void {
    Object.assign(this.war, { target, bonus: bonusOf(this.world, this.legion, target) });
  }

  /** Invented members sign up one after the other, and their leader chooses an enemy when half of the time is over. */
  #signUp(passed: number) {
    const { war, legion: { id: lid, members }, world } = this;
    const before = war.signed.length;
    for (const { id } of members) {
      const isReady = chance(id, war.number) < SIGNED.first + passed * (SIGNED.last - SIGNED.first);
      if (neighbour(id) && isReady && !war.signed.includes(id) && war.signed.length < warNumber('joinNum')) war.signed.push(id);
    }
    const declares = !war.target && passed > 0.5 && members.some(({ id, job }) => job === Job.leader && neighbour(id));
    if (declares) this.declare(choose(candidates(world, this.legion), war.number, lid)?.lid ?? 0);
    if (before !== war.signed.length || declares) this.tell({ jn: war.signed.length, wl: war.target });
  }

  // --- the land ---

  #begin(now: number) {
    const { war, world, legion } = this;
    Object.assign(war, { livedTo: now, happensAt: now + FIRST_EVENT, bonus: bonusOf(world, legion, war.target) });
    raise(world, war, 1);
    for (const [place, id] of war.signed.filter(neighbour).entries()) {
      const fighter = this.arrive(id);
      fighter.until = now + chance(id, war.number, 5) * PACE;
      if (place >= IN_CAMP) Object.assign(fighter, frontPlace(war, war.number, id));
    }
  }

  /** Somebody comes to the land. */
  arrive(id: number): Fighter {
    const { war } = this;
    const fighter = (war.fighters[id] ??= {
      score: 0, x: 0, y: 0, free: war.signed.includes(id) ? warNumber('reviveNum') : FREE, bought: 0, isDown: false, tired: 0, restedAt: 0,
      strikesAt: 0, until: 0,
    });
    if (war.there.includes(id)) return fighter;
    Object.assign(fighter, birthPlace(war, id));
    war.there.push(id);
    this.tell({ cms: [playerRecord(this.world, id, fighter)] }, id);
    return fighter;
  }

  leave(id: number): void {
    const { war } = this;
    if (!war.there.includes(id)) return;
    war.there = war.there.filter((one) => one !== id);
    this.tell({ rma: id });
  }

  /** Somebody has lost a fight. */
  fall(id: number): void {
    this.war.fighters[id].isDown = true;
    this.tell({ rma: id }, id);
  }

  /** Somebody who has fallen stands at the camp again. */
  rise(id: number): void {
    const fighter = this.war.fighters[id];
    Object.assign(fighter, { isDown: false, ...birthPlace(this.war, id) });
    // they don't walk there
    this.tell({ rma: id });
    this.tell({ cms: [playerRecord(this.world, id, fighter)] });
  }

  #fightTo(now: number) {
    const { war } = this;
    this.#seeOff();
    while (war.livedTo + STEP <= now) {
      war.livedTo += STEP;
      this.#step(war.livedTo);
    }
  }

  /** Whoever has lost the line stands there for a while yet. */
  #seeOff() {
    const { war, world, legion } = this;
    const playing = world.playing();
    // not that of the world, which may be moved on while they play
    const time = world.clock();
    for (const role of rolesOf(world, legion)) {
      const fighter = war.fighters[role.id];
      if (!fighter) continue;
      if (time - (fighter.seenAt ?? time) > STAYS) this.leave(role.id);
      if (playing.includes(role)) fighter.seenAt = time;
    }
  }

  #step(now: number) {
    const { war, world } = this;
    const turn = Math.floor(now / STEP);
    const moved: number[] = [];
    for (const id of war.there.filter(neighbour)) {
      const fighter = war.fighters[id];
      if (fighter.until > now) continue;
      fighter.until = now + PACE * (0.6 + 0.8 * chance(turn, id, 6));
      if (fighter.isDown) this.rise(id);
      else this.#act(id, fighter, turn);
      if (!fighter.isDown) moved.push(id);
    }
    this.#rest(now);
    const hasHappened = letHappen(war, now);
    if (moved.length) {
      this.tell({ cms: moved.map((id) => playerRecord(world, id, war.fighters[id])) });
      this.tellScores();
    }
    if (hasHappened || (moved.length && war.happening)) this.tellEvent();
  }

  /** What an invented member does when it is their turn. */
  #act(id: number, fighter: Fighter, turn: number) {
    const { war } = this;
    const levels = Object.keys(war.left).map(Number).filter((level) => war.left[level] > 0);
    if (isRunning(war.happening) && chance(turn, id, 7) < JOINS_EVENT) {
      // nobody knows yet where to look for who hides
      Object.assign(fighter, war.happening.eid === EventKind.hidden ? frontPlace(war, turn, id) : placeBeside(war, turn, id));
      this.#joinEvent(fighter, chance(turn, id, 8) < FINDS);
      return;
    }
    if (!levels.length && war.hp <= 0) return;
    Object.assign(fighter, frontPlace(war, turn, id));
    const level = choose(levels, turn, id);
    if (!level) this.strike(fighter);
    else if (beats(war, level, turn, id, 9)) this.win(fighter, level);
    else {
      fighter.until = turn * STEP + DOWN;
      this.fall(id);
    }
  }

  #joinEvent(fighter: Fighter, finds: boolean) {
    const { hp, dcn } = this.war.happening!;
    const level = Object.keys(dcn).map(Number).find((one) => dcn[one] > 0);
    if (hp > 0) this.openSupplies(fighter);
    else if (level) this.plunder(fighter, level);
    else if (finds) this.findHidden(fighter);
  }

  // --- what brings score ---

  /** A defender of the building is beaten. */
  win(fighter: Fighter, level: number): void {
    fighter.score += table('legwar_enemy')[level].score;
    const gone = beat(this.war, level);
    this.tell({ b: buildRecord(this.war), ...(gone && { rme: gone }) });
  }

  /** A blow against the building itself; with the last one it falls, and the next one is fought for. */
  strike(fighter: Fighter): void {
    const { war, world } = this;
    fighter.score += table('legwar_build')[war.building].score;
    war.hp--;
    if (war.hp <= 0) {
      war.taken++;
      if (war.building < buildings().length) {
        raise(world, war, war.building + 1);
        for (const role of this.#looking) push(role, 5015, { dn: war.taken, lgr: rewardFactor(war), se: this.sceneFor(role.id) });
        return;
      }
      this.tell({ dn: war.taken, lgr: rewardFactor(war) });
    }
    this.tell({ b: buildRecord(war) });
  }

  openSupplies(fighter: Fighter): void {
    this.war.happening!.hp--;
    fighter.score += SCORE.supplies;
  }

  /** A guard of the treasure house counts twice. */
  plunder(fighter: Fighter, level: number): void {
    this.war.happening!.dcn[level]--;
    fighter.score += 2 * table('legwar_enemy')[level].score;
  }

  findHidden(fighter: Fighter): void {
    this.war.happening!.ac = 1;
    fighter.score += SCORE.found;
  }

  #rest(now: number) {
    const { war, world, legion } = this;
    for (const role of rolesOf(world, legion)) {
      const fighter = war.fighters[role.id];
      if (!fighter?.tired || now - fighter.restedAt < RESTED) continue;
      Object.assign(fighter, { tired: fighter.tired - 1, restedAt: now });
      if (isLooking(role)) push(role, 5015, { fv: fighter.tired });
    }
  }

  // --- what members are told ---

  get #looking() {
    return rolesOf(this.world, this.legion).filter(isLooking);
  }

  /** Who lies on the field sees their own figure there; the others don't. */
  sceneFor(own: number): LegionWarSceneRecord {
    const { war, world } = this;
    if (!war.building) return { ms: {}, es: {}, ev: { eid: 0 } };
    const standing = war.there.filter((id) => id === own || !war.fighters[id].isDown);
    const ms = Object.fromEntries(standing.map((id) => [id, playerRecord(world, id, war.fighters[id])]));
    return { b: buildRecord(war), ms, es: war.standing, ev: eventRecord(war, world.now()) };
  }

  /** To all members who look at the war now, but for one who hears it otherwise. */
  tell(delta: LegionWarSceneDelta, except?: number): void {
    for (const role of this.#looking) if (role.id !== except) push(role, 5015, delta);
  }

  tellScores(): void {
    for (const role of this.#looking) push(role, 5015, { sr: scoreRank(role, this.war) });
  }

  tellEvent(): void {
    this.tell({ ev: eventRecord(this.war, this.world.now()) });
  }

  tellPhase(): void {
    for (const role of rolesOf(this.world, this.legion)) push(role, 5012, this.stateFor(role));
  }

  /** The phase as a member sees it. */
  stateFor({ id, world }: Role) {
    const { phase, ends, weekday, hour, signed, informed = [] } = this.war;
    const hasActed = phase === Phase.join ? signed : phase === Phase.close ? informed : [];
    const calls = phase !== Phase.prepare && phase !== Phase.joinEnd && !hasActed.includes(id);
    return { st: phase, cd: Math.max(0, Math.ceil((ends - world.now()) / SECOND)), red: calls ? 1 : 0, wd: weekday, ah: hour };
  }
}
