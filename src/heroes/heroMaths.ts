import { GameUtils } from '../core/GameUtils.ts';
import { HeroConst } from '../core/kinds/HeroConst.ts';
import { HeroAttrId } from '../core/kinds/heroKinds.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';

type Attributes = Record<number, number>;

const { Attack, Defense, Hp } = HeroAttrId;
/** What makes attack and defence count for more. */
const OFFENSIVE = [401, 402, 403, 404, 405, 406, 407, 409, 413, 414, 415, 417, 418, 419];
/** What makes hp count for more. */
const DEFENSIVE = [408, 410, 411, 416, 420];

const rowOf = (table: keyof Tables, id: number): any => TableReader.getConfig()[table]?.get(Number(id));

/** An attribute's factor in a list such as "101,1.2;201,0.9". */
export function coefficient(list: string | undefined, attribute: number): number | undefined {
  const found = (list ?? '').split(';').map((pair) => pair.split(',')).find(([id]) => Number(id) === attribute);
  return found && Number(found[1]);
}

/** A hero's power, from what each of its attributes is worth. */
export function heroPower(worthOf: (attribute: number) => number): number {
  const sum = (attributes: readonly number[]) => attributes.reduce((total, id) => total + worthOf(id), 0);
  const correct = Number(TableReader.getInit('fight_init').correct ?? 0);
  const strength = (worthOf(Attack) + worthOf(Defense)) * (1 + sum(OFFENSIVE) - correct);
  return Math.ceil(strength + worthOf(Hp) * (1 + sum(DEFENSIVE)));
}

/** How much a point of an attribute counts for the power. */
export const attributeWeight = (id: number) => Number(rowOf('fight_attribute', id)?.index ?? 0);

export const getAttrPower = (attributes: Attributes, id: number) => attributeWeight(id) * (attributes[id] ?? 0);

export const getHeroBasePower = (attributes: Attributes) => heroPower((id) => getAttrPower(attributes, id));

/** What a level adds by itself. */
export function getHeroLvAddAttr(id: number, level: number, star: number): KeyValue[] {
  const { multiple, attrparm } = rowOf('hero_base', id);
  const factor = Number(multiple) ** star;
  return GameUtils.toPairList(rowOf('hero_level', level)?.addattr)
    .map(({ k, v }) => ({ k, v: v * factor * (coefficient(attrparm, k) ?? 1) }));
}

/** Attack, defence or hp from their parts in a plain map; its percentages multiply as they stand. */
export function getHeroSpecialValue(id: number, attributes: Attributes): number {
  const [base, ...factors] = HeroConst.herpSpecialAttrIdMap[id] ?? [];
  if (base === undefined) return 0;
  return factors.reduce((value, factor) => value * (attributes[factor] || 1), attributes[base] || 0);
}

/** What a hero has at the first level, without any star. */
export function baseAttributes(id: number): Attributes {
  const base = GameUtils.toPairList(rowOf('hero_base', id).baseattr);
  const attributes: Attributes = GameUtils.kv2map(GameUtils.mergekvs(getHeroLvAddAttr(id, 1, 0), base));
  for (const total of [Attack, Defense, Hp]) attributes[total] = getHeroSpecialValue(total, attributes);
  return attributes;
}
