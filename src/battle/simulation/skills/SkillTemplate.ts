import { parseNumbers } from './cells.ts';

/** A row of "skill_base": what a skill does, and how it looks. */
export class SkillTemplate {
  static readonly configName = 'skill_base';
  static readonly numbers = [
    'id', 'type', 'skilltype', 'releasetype', 'targetid', 'bloodnum', 'useani', 'range', 'attackpointx',
    'attackpointy', 'attacktime', 'attackscale', 'attacklayoutid', 'hitpointx', 'hitpointy', 'hitscale',
    'hitanitime', 'hittime', 'bloodtime', 'shocktime', 'shockrange', 'shocktiming', 'ifmask', 'masksustain',
    'skillhideeff',
  ];

  /** Ids of the skill's passive effects. */
  effectList: number[];
  /** Damage ratio; a row that gives none counts fully. */
  skillRatio: number;

  declare id: number;
  declare name: string;
  declare desc?: string;
  /** Kind of action: see `ActionType`. */
  declare type: number;
  /** 1 usual, 2 anger, 3 pursuit. */
  declare skilltype: number;
  /** Where the attacker strikes from: the `RANGE_` numbers of `FightConst`. */
  declare releasetype: number;
  /** Row of "skill_target". */
  declare targetid: number;
  /** Pieces in which each hit arrives. */
  declare bloodnum?: number;
  /** What an own hero says with it. */
  declare speak?: string | number;
  /** Whether the hero's own skill animation plays: absent for anger skills, 2 for this one. */
  declare useani?: number;

  // how it looks
  /** 1 one target at a time, 2 and 3 an area. */
  declare range?: number;
  /** Rows of "skill_ballistic", joined by ";". */
  declare ballistic?: string | number;
  declare attack?: string;
  declare attackpointx?: number;
  declare attackpointy?: number;
  declare attacktime?: number;
  declare attackscale?: number;
  declare attacklayoutid?: number;
  declare hit?: string;
  declare hitpointx?: number;
  declare hitpointy?: number;
  declare hitscale?: number;
  declare hitanitime?: number;
  declare hittime?: number;
  declare bloodtime?: number;
  declare shocktime?: number;
  declare shockrange?: number;
  declare shocktiming?: number;
  declare ifmask?: number;
  declare masksustain?: number;
  declare skillhideeff?: number;

  constructor(row: { effect?: unknown; value?: unknown }) {
    this.effectList = parseNumbers(row.effect);
    this.skillRatio = Number(row.value) || 1;
  }

  isAngerSkill() {
    return this.skilltype === 2;
  }

  /** The hits of a pursuit give no anger. */
  isChargeDisable() {
    return this.skilltype === 3;
  }

  isSkillAction() {
    return this.useani === undefined ? this.isAngerSkill() : this.useani === 2;
  }
}
