import type { Point } from '../../../engine/display/space.ts';
import type { AttribRecord } from '../units/Attributes.ts';

/** A row of "skin_base", as far as battles read it. */
export interface UnitModel {
  picture: string;
  height?: number;
  /** How far from its target a melee fighter stops. */
  distance?: number;
  skillanime?: string;
}

/** Who a unit is: read by the simulation and by what draws it. */
export interface UnitInfo {
  /** Counts up with every descriptor and is never given twice. */
  uid: string;
  id: number;
  name: string;
  quality: number;
  /** `HERO` or `MECHA` of `FightConst`. */
  type: number;
  sk1: number;
  sk2?: number;
  model?: UnitModel;
  scale: number;
  vocation?: number;
  sex?: number;
  region?: number;
  attr: { ats: readonly AttribRecord[] };
  side: number;
  range: number;
  /** Head picture. */
  ic?: number | string;
  effectList?: readonly number[];
  /** 2: a boss. 1: a monster whose anger may be hidden. */
  mt?: number;
  /** Set when the unit joins an army. */
  pos: number;
  coord: Point;
}

/** A monster as the server describes it. */
export interface MonsterRecord {
  id: number;
  /** Name. */
  n: string;
  /** Quality. */
  q: number;
  sk1: number;
  sk2?: number;
  /** Row of "skin_base". */
  mr: number;
  /** Its scale. */
  s?: number;
  /** Vocation. */
  v?: number;
  /** Sex. */
  sx?: number;
  /** Country. */
  c?: number;
  at?: { ats?: readonly AttribRecord[] };
  /** Head: a picture or its number. */
  ic?: number | string;
  /** Kind: 1 gathers no anger, 2 is a boss. */
  mt?: number;
}
