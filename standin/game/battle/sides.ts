import { Attrib } from '../../../src/battle/simulation/units/Attrib.ts';
import { Attributes } from '../../../src/battle/simulation/units/Attributes.ts';
import { FightMath } from '../../../src/battle/simulation/FightMath.ts';

/** Who fights: position 1 to 6, row of "skin_base", usual skill and anger skill. */
export interface Fighter {
  p: number;
  name: string;
  skin: number;
  /** By the ids of "fight_attribute", before percentages are counted in. */
  attributes: Readonly<Record<number, number>>;
  skills: readonly number[];
  /** Effects that it carries. */
  effects?: readonly number[];
  /** What earlier fights have left of its hit points. */
  now?: number;
  vocation?: number;
  sex?: number;
  country?: number;
  /** Can't be killed outright. */
  isBoss?: boolean;
  quality?: number;
  head?: string;
  size?: number;
  /** Where it is seen, if it needs more room than its position has. */
  stands?: number;
}

/** A side, and the skin whose head stands for its player, or another head. */
export interface Side {
  name: string;
  power: number;
  lead?: number;
  head?: string;
  fighters: readonly Fighter[];
}

const FLAT = {
  attack: [Attrib.FINAL_ATK, Attrib.BASE_ATK], defence: [Attrib.FINAL_DEF, Attrib.BASE_DEF], hp: [Attrib.FINAL_HP, Attrib.BASE_HP],
} as const;
type Value = keyof typeof FLAT;

export const listOf = (attributes: Fighter['attributes']) => Object.entries(attributes).map(([k, v]) => ({ k: Number(k), v }));

const finalOf = { attack: FightMath.getFinalAtk, defence: FightMath.getFinalDef, hp: FightMath.getFinalHp } as const;

/** Attack, defence or hit points, with all percentages. */
export const valueOf = ({ attributes }: Fighter, value: Value) => Math.ceil(finalOf[value](Attributes.from(listOf(attributes))));

export const totalOf = ({ fighters }: Side, value: Value) => fighters.reduce((sum, one) => sum + valueOf(one, value), 0);

/** The side with so many times its attack, defence or hit points. */
export function strengthened(side: Side, factors: Partial<Record<Value, number>>): Side {
  const change = (one: Fighter): Fighter => {
    const attributes = { ...one.attributes };
    for (const [value, factor] of Object.entries(factors)) {
      for (const id of FLAT[value as Value]) if (attributes[id]) attributes[id] *= factor;
    }
    return { ...one, attributes };
  };
  return { ...side, fighters: side.fighters.map(change) };
}

/**
 * What a player's heroes have together for each point of their power. Of great power more lies in their other attributes:
 * from `GREAT` on these shares fall, by an exponent.
 */
const PER_POWER = { attack: [0.086, 0], defence: [0.041, -0.27], hp: [1.02, -0.17] } as const;
const GREAT = 130_000;

const valueAt = (value: Value, power: number) => {
  const [share, falls] = PER_POWER[value];
  return power * share * Math.max(1, power / GREAT) ** falls;
};

/** By how much each value is higher at one power than at another. */
export const strengthAt = (power: number, before: number): Record<Value, number> => ({
  attack: valueAt('attack', power) / valueAt('attack', before),
  defence: valueAt('defence', power) / valueAt('defence', before),
  hp: valueAt('hp', power) / valueAt('hp', before),
});

/** The side as strong as a player's heroes are who have so much power. Who was stronger than their comrades still is. */
export function asStrongAs(side: Side, power: number): Side {
  const factor = (value: Value) => valueAt(value, power) / totalOf(side, value);
  return { ...strengthened(side, { attack: factor('attack'), defence: factor('defence'), hp: factor('hp') }), power };
}

/** A side stands so many blows of a boss who is made for it: some eight rounds. */
const BLOWS = 12;
export const blowFor = (side: Side) => totalOf(side, 'hp') / BLOWS;

/** Somebody who fights alone. What he takes of a blow goes by who strikes him: he has no defence. */
export function bossSide(one: Omit<Fighter, 'attributes'>, { hp, now, attack }: { hp: number; now: number; attack: number }): Side {
  const attributes = { [Attrib.BASE_ATK]: attack, [Attrib.BASE_HP]: hp };
  return { name: one.name, head: one.head, power: hp, fighters: [{ ...one, now, attributes, isBoss: true }] };
}

/** The side with a share of its hit points. Nobody has fallen yet. */
export const wounded = (side: Side, share: number): Side =>
  ({ ...side, fighters: side.fighters.map((one) => ({ ...one, now: Math.max(1, Math.round(valueOf(one, 'hp') * share)) })) });
