import { GameUtils } from '../../core/GameUtils.ts';
import { FightConst } from './FightConst.ts';
import { BuffVoCode } from './displayRecords.ts';
import { type Fighter, type Rows, SmallBattle } from './SmallBattle.ts';
import { PassiveEffect } from './effects/PassiveEffect.ts';
import type { AIUnit } from './units/AIUnit.ts';

// Every hero shows what he can: alone against six, who hurt him a little each turn. `npm run wave` prints it.

type Row = Readonly<Record<string, unknown>>;
type TableOf = (name: string) => Readonly<Record<string, Row>>;

export interface Deeds {
  turns: number;
  /** Of these turns with his great skill. */
  great: number;
  /** Of those only who heal. */
  healed?: number;
  /** What he or his skills carry, and how often each was seen. */
  effects: Record<string, number>;
}

type Act = (this: PassiveEffect, holder: AIUnit, ...given: unknown[]) => void;

const TURNS = 30;
const PLACE = 1;
/** Kinds of effects that put a buff on somebody: the last part of their value is its id. */
const GIVE_BUFF = [302, 305, 309];
const HEAL = [307, 340, 343, 347];
/** Share of the hero's life that each enemy takes with a hit, and how many hits each of them stands. */
const HURT = 0.018;
const HITS_STOOD = [3, 4.5, 6, 7, 8, 40];

const idsOf = (list: unknown) => String(list ?? '').split(';').filter(Boolean).map(Number);

/** The effects that a hero carries once he has all his stars, and the one that is his own. */
function carriedBy(tableOf: TableOf, id: string) {
  const talents = GameUtils.toPairList(tableOf('hero_star')[id]?.startalent as string | undefined);
  return [...talents.flatMap(({ v }) => idsOf(tableOf('hero_talent')[v]?.effect)), Number(id)];
}

/** What a player sees of an effect: the buff that it gives, or the effect itself. */
function signOf({ id, type, value }: Row) {
  const buff = GIVE_BUFF.includes(Number(type)) ? Number(String(value).split(',').at(-1)) : 0;
  return buff ? `buff ${buff}` : `effect ${String(id)}`;
}

/** What each hero of "hero_base" does in thirty turns, by his id. */
export function tryHeroes(tableOf: TableOf, seed: number): Map<number, Deeds> {
  const heroes = Object.entries(tableOf('hero_base')).filter(([, { onoff }]) => Number(onoff) === 1);
  return new Map(heroes.map(([id, row]) => [Number(id), tryHero(tableOf, id, row, seed)]));
}

function tryHero(tableOf: TableOf, id: string, row: Row, seed: number): Deeds {
  const skills = idsOf(row.baseskill);
  const carried = carriedBy(tableOf, id);
  const values = Object.fromEntries(GameUtils.toPairList(row.baseattr as string).map(({ k, v }) => [k, v]));
  const enemies = HITS_STOOD.map((hits, i): [number, Fighter] => [i + 1, {
    skills: [1102], values: { 101: values[301] * HURT, 301: values[101] * hits, 501: 1 },
  }]);
  const rows = (...names: string[]) => Object.fromEntries(names.map((name) => [name, tableOf(name) as Rows]));
  const battle = new SmallBattle({
    settings: Object.fromEntries(Object.entries(tableOf('fight_init')).map(([key, { value }]) => [key, Number(value)])),
    tables: rows('skill_base', 'skill_target', 'skill_effect', 'skill_buff', 'fight_style'),
    heroes: { [PLACE]: { skills, effects: carried, values } }, monsters: Object.fromEntries(enemies),
  });
  battle.seed = seed;

  const effects = [...skills.flatMap((skill) => idsOf(tableOf('skill_base')[skill].effect)), ...carried];
  const signs = new Map(effects.map((effect) => [signOf(tableOf('skill_effect')[effect]), tableOf('skill_effect')[effect]]));
  const deeds: Deeds = { turns: 0, great: 0, effects: {} };
  if ([...signs.values()].some(({ type }) => HEAL.includes(Number(type)))) deeds.healed = 0;
  /** What was drawn counts; else how often it acted; else in how many turns it stood ready for others to ask. */
  const [drawn, acted, ready] = [new Map<string, number>(), new Map<string, number>(), new Map<string, number>()];
  const see = (sign: string, times = drawn) => times.set(sign, (times.get(sign) ?? 0) + 1);
  // not every effect draws something when it acts, and some only count while others ask for them
  const { act: acts } = PassiveEffect.prototype as unknown as { act: Act };
  const seeEffect: Act = function (holder, ...given) {
    if (holder.side === FightConst.SIDE_CHARACTER) see(`effect ${this.getEffectId()}`, acted);
    acts.call(this, holder, ...given);
  };
  const isLive = (unit: AIUnit, { id: effect, type }: Row) =>
    unit.getNonNodeEffectByType(Number(type)).some((one) => one.getEffectId() === Number(effect));
  let own: AIUnit | undefined;
  battle.battle.drawing = {
    createUnit: (unit) => {
      if (unit.side !== FightConst.SIDE_CHARACTER) return undefined;
      own = unit;
      return { attack: () => act(unit) };
    },
    processPe: ({ uid, eid, ts = [] }) => {
      if (uid !== own?.getInfo().uid) return;
      see(`effect ${eid}`);
      for (const { r } of ts) if (r) deeds.healed = (deeds.healed ?? 0) + r;
    },
    processBuff: ({ bid, c }) => {
      if (c === BuffVoCode.ADD) see(`buff ${bid}`);
    },
  };
  function act(unit: AIUnit) {
    deeds.turns++;
    for (const [sign, row] of signs) if (isLive(unit, row)) see(sign, ready);
    if (unit.getReleaseSkill()?.isAngerSkill()) deeds.great++;
  }

  Object.assign(PassiveEffect.prototype, { act: seeEffect });
  try {
    battle.battle.setState('loadRes');
    battle.tick();
    battle.until('InBattle');
    while (deeds.turns < TURNS && battle.battle.inBattle) battle.tick();
  } finally {
    Object.assign(PassiveEffect.prototype, { act: acts });
  }
  for (const [sign, { name }] of signs) {
    deeds.effects[String(name)] = (deeds.effects[String(name)] ?? 0) + (drawn.get(sign) ?? acted.get(sign) ?? ready.get(sign) ?? 0);
  }
  return deeds;
}
