import { isWithin } from '../../../../src/core/tables/ranges.ts';
import type { MineWar } from '../../../../src/pvp/mineWar/wars.ts';
import { setting, table } from '../../../tables.ts';
import { type Amount, amountsOf } from '../../bag.ts';
import { levels } from '../../campaign/levels.ts';
import { type Neighbour, neighbour, neighbours } from '../../crowd.ts';
import { daily, DAY, HOUR, part, type Role, SECOND, shared, weekOf, type World } from '../../game.ts';
import { legionOf } from '../../legion/legions.ts';
import { chance, choose } from '../../people.ts';
import { player } from '../../player.ts';

/** Something happens in the mines each ten minutes; who comes back after a long time finds the last days. */
const STEP = 600_000;
const LONGEST = 3 * DAY;
/** Shares of the free mines that find somebody in a step, and of holders who protect theirs. */
const TAKEN = 0.2;
const PROTECTED = 0.35;
/** Mines that invented players fight for in a step, and how often it is the one of somebody who really plays. */
const ROBBED = 3;
const ATTACKED = 1 / 15;
/** Who attacks is about as strong as who holds. */
const MATCH = { least: 0.5, most: 1.3 };
const STRONGEST = 20;
/** Invented players come to the mines with this share of the levels that open them: newcomers find some whom they can beat. */
const EARLY = 0.5;
/** Each Monday the war rests for an hour. */
const REST = HOUR;

interface Mine {
  holder: number;
  since: number;
  until: number;
  /** Until when nobody can fight for it. */
  safe: number;
}

type Attack = (attacker: number, role: Role, id: number, time: number) => void;
type Ended = (role: Role, id: number, time: number) => void;

/** The mines of one war: who holds them, how long, and what they have yielded. */
export class MineField {
  readonly state;
  /** A role's own part of the war. */
  readonly part;
  readonly today;

  constructor(readonly war: MineWar) {
    this.state = shared(war.store, (world) => ({
      mines: {} as Record<number, Mine>, at: world.now() - 8 * HOUR,
      /** What a command has said, in place of the calendar. */
      order: undefined as boolean | undefined, wasOpen: true,
    }));
    this.part = part(war.store, () => ({
      day: 0, free: 0, tokens: 0, signs: 0,
      /** The area that is looked at; 0: the war was never loaded. */
      area: 0,
      /** What waits in the store, in parts of items, and since when the mine has not been reckoned. */
      stock: {} as Record<number, number>, settled: 0,
      attacks: [] as object[], defences: [] as object[],
      sharedAt: 0, wins: 0, isSeasoned: false,
    }));
    this.today = daily(this.part, () => ({ free: 0, tokens: 0, signs: 0, wins: 0 }));
  }

  setting = (name: keyof Tables['minewar_init']) => String(setting(this.war.tables.settings, name));
  row = (id: number) => table(this.war.tables.mines)[id];
  kindOf = (id: number) => table(this.war.tables.kinds)[this.row(id).mineid];
  mines = (world: World) => this.state(world).mines;
  ownOf = (world: World, holder: number) => Number(Object.entries(this.mines(world)).find(([, mine]) => mine.holder === holder)?.[0] ?? 0);

  isOpen(world: World, time = world.now()): boolean {
    return this.state(world).order ?? weekOf(time) === weekOf(time - REST);
  }

  take(world: World, id: number, holder: number, time: number) {
    const before = this.ownOf(world, holder);
    if (before) this.leave(world, before, time);
    this.mines(world)[id] = { holder, since: time, until: time + Number(this.setting('miningTime')) * SECOND, safe: 0 };
    const role = world.find(holder);
    if (role) this.part(role).settled = time;
  }

  /** What a mine has yielded until now goes into the store of who leaves it. */
  leave(world: World, id: number, time: number) {
    const mine = this.mines(world)[id];
    const role = mine && world.find(mine.holder);
    if (role) this.settle(role, time);
    delete this.mines(world)[id];
  }

  /** Reckons what the role's mine has yielded since the last time. */
  settle(role: Role, time = role.world.now()) {
    const data = this.part(role);
    const id = this.ownOf(role.world, role.id);
    if (!id) return data;
    const end = Math.min(time, this.mines(role.world)[id].until);
    const seconds = Math.max(0, end - data.settled) / SECOND;
    const bonus = 1 + this.bonusOf(role, id);
    for (const { k, v } of this.#output(role, id)) data.stock[k] = (data.stock[k] ?? 0) + Number(v) * seconds * bonus;
    data.settled = Math.max(end, data.settled);
    return data;
  }

  /** Whole items that wait in the store. */
  stored(role: Role): Amount[] {
    return Object.entries(this.settle(role).stock).map(([k, v]) => ({ k: Number(k), v: Math.floor(v + 1e-6) })).filter(({ v }) => v > 0);
  }

  #output(role: Role, id: number): Amount[] {
    const level = levels(role).passed + 1;
    const found = this.kindOf(id).reward.split('|').map((entry) => entry.split(',')).find(([range]) => isWithin(level, range));
    return amountsOf(found?.[1] ?? '');
  }

  /** Mines of one legion that lie together yield more. */
  bonusOf(role: Role, id: number): number {
    const { minearea } = this.row(id);
    const count = Object.values(this.marksOf(role)[minearea] ?? {}).filter((mark) => mark === 0).length;
    const step = this.setting('outputBonus').split('|').map((entry) => entry.split(',').map(Number)).find(([sites]) => sites === count);
    return step?.[1] ?? 0;
  }

  /** By area and site: 0 for the player's own legion, 1 for others. */
  marksOf({ world, id: own }: Role): Record<number, Record<number, number>> {
    const members = new Set([own, ...(legionOf(world, own)?.members ?? []).map(({ id }) => id)]);
    const marks: Record<number, Record<number, number>> = {};
    for (const [id, { holder }] of Object.entries(this.mines(world))) {
      const { minearea, site } = this.row(Number(id));
      (marks[minearea] ??= {})[site] = members.has(holder) ? 0 : 1;
    }
    return marks;
  }

  /**
   * Lets the time pass in the mines that has gone by since anybody looked. Invented players hold, protect and rob
   * them; `attack` fights with who really plays, `ended` tells them that their time is over. Answers whether anything has changed.
   */
  pass(world: World, attack: Attack, ended: Ended): boolean {
    const state = this.state(world);
    const now = world.now();
    state.at = Math.max(state.at, now - LONGEST);
    let hasChanged = this.#expire(world, Math.min(now, state.at + STEP), ended);
    while (state.at + STEP <= now) {
      state.at += STEP;
      this.#expire(world, state.at, ended);
      if (this.isOpen(world, state.at)) this.#step(world, state.at, attack);
      else this.#clear(world, state.at, ended);
      hasChanged = true;
    }
    if (!this.isOpen(world)) hasChanged = this.#clear(world, now, ended) || hasChanged;
    return hasChanged;
  }

  /** The war rests: everybody leaves. */
  #clear(world: World, time: number, ended: Ended) {
    for (const mine of Object.values(this.mines(world))) mine.until = Math.min(mine.until, time);
    return this.#expire(world, time, ended);
  }

  #expire(world: World, time: number, ended: Ended) {
    const over = Object.entries(this.mines(world)).filter(([, { until }]) => until <= time);
    for (const [key, { holder, until }] of over) {
      const id = Number(key);
      const role = world.find(holder);
      this.leave(world, id, until);
      if (role) ended(role, id, until);
    }
    return over.length > 0;
  }

  #step(world: World, time: number, attack: Attack) {
    const step = time / STEP;
    const mines = this.mines(world);
    const busy = new Set(Object.values(mines).map(({ holder }) => holder));
    const settle = (id: number, one: Neighbour) => {
      const salt = chance(step, id, 4);
      busy.add(one.id);
      mines[id] = {
        holder: one.id, since: time, until: time + Number(this.setting('miningTime')) * SECOND * (1 + salt),
        safe: chance(step, id, 5) < PROTECTED ? time + HOUR * (1 + 2 * salt) : 0,
      };
    };
    const opensAt = EARLY * table('open_system')[this.war.system].paper;
    const kinds = Object.keys(table(this.war.tables.kinds)).length;
    /** The richer a mine, the stronger are those who come for it. */
    const idle = (id: number, ...about: number[]) => {
      const all = neighbours().filter((one) => one.passed >= opensAt && !busy.has(one.id));
      const weaker = kinds - this.kindOf(id).level;
      const from = Math.floor((weaker * all.length) / kinds);
      return choose(all.slice(from, Math.max(from + 1, Math.floor(((weaker + 1) * all.length) / kinds))), ...about);
    };
    for (const id of Object.keys(table(this.war.tables.mines)).map(Number)) {
      if (!mines[id] && chance(step, id, this.war.system) < TAKEN) settle(id, idle(id, step, id, 2));
    }
    const open = Object.keys(mines).map(Number).filter((id) => mines[id].safe <= time);
    for (let i = 0; i < ROBBED && open.length; i++) {
      const id = choose(open, step, i, 6);
      const holder = neighbour(mines[id].holder);
      const attacker = idle(id, step, i, 7);
      if (holder && attacker.power > holder.power) settle(id, attacker);
    }
    for (const id of open) {
      const role = neighbour(mines[id].holder) ? undefined : world.find(mines[id].holder);
      if (!role || chance(step, id, 8) >= ATTACKED) continue;
      const attacker = this.rivalOf(role, busy, step);
      if (attacker) attack(attacker.id, role, id, time);
    }
  }

  /** An invented player who holds no mine and is about as strong as somebody who really plays, or at least among the strongest. */
  rivalOf(role: Role, busy: ReadonlySet<number>, ...about: number[]): Neighbour | undefined {
    const power = player(role).score;
    const mates = new Set(legionOf(role.world, role.id)?.members.map(({ id }) => id));
    const idle = neighbours().filter(({ id }) => !busy.has(id) && !mates.has(id));
    const equals = idle.filter((one) => one.power >= power * MATCH.least && one.power <= power * MATCH.most);
    const rivals = equals.length ? equals : idle.slice(0, STRONGEST);
    return rivals.length ? choose(rivals, ...about, role.id) : undefined;
  }
}
