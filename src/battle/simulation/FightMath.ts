import type { Point } from '../../engine/display/space.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { AirdropBuffSystem } from './airdrops/AirdropBuffSystem.ts';
import type { MonsterRecord } from './armies/UnitInfo.ts';
import { Attrib } from './units/Attrib.ts';
import { Attributes } from './units/Attributes.ts';
import { host, type Multipliers } from './BattleHost.ts';
import { battlefield } from './battlefield.ts';
import { battleSpeed } from './battleSpeed.ts';
import { FightConst } from './FightConst.ts';
import { FightInit } from './FightInit.ts';
import { SkillConfig } from './skills/SkillConfig.ts';
import type { SkillTemplate } from './skills/SkillTemplate.ts';

/** Where somebody stands, and how far before it an attacker stops. */
export interface Spot {
  range: number;
  coord: Point;
  side: number;
}

/** Beside the centre of the field. */
const CENTER_OFFSET = 50;

const { FRONT_ROW, BACK_ROW } = FightConst;

/** Halves go up, also below 0: -2.5 gives -2. */
export const round = (value: number) => Math.floor(value + 0.5);

/** A flat part and a base that two percentages raise, one after the other. */
function final(attributes: Attributes, flat: number, base: number, percent: number, total: number) {
  return (
    attributes.getAttribValue(flat) +
    attributes.getAttribValue(base) * (1 + attributes.getAttribValue(percent)) * (1 + attributes.getAttribValue(total))
  );
}

function coordinates(side: number) {
  return side === FightConst.SIDE_LEFT ? FightInit.COORD_LEFT : FightInit.COORD_RIGHT;
}

/** The formulas that several parts of the battle share. */
export const FightMath = {
  getFinalAtk: (attributes: Attributes) =>
    final(attributes, Attrib.FINAL_ATK, Attrib.BASE_ATK, Attrib.ATK_PER, Attrib.TOTAL_ATK_PER),

  getFinalDef: (attributes: Attributes) =>
    final(attributes, Attrib.FINAL_DEF, Attrib.BASE_DEF, Attrib.DEF_PER, Attrib.TOTAL_DEF_PER),

  getFinalHp: (attributes: Attributes) =>
    final(attributes, Attrib.FINAL_HP, Attrib.BASE_HP, Attrib.HP_PER, Attrib.TOTAL_HP_PER),

  getFinalAttrVal(attrId: number, attributes: Attributes) {
    switch (attrId) {
      case Attrib.FINAL_ATK: return FightMath.getFinalAtk(attributes);
      case Attrib.FINAL_DEF: return FightMath.getFinalDef(attributes);
      case Attrib.FINAL_HP: return FightMath.getFinalHp(attributes);
      default: return 0;
    }
  },

  getNpcFinalHp(monster: Pick<MonsterRecord, 'at'>) {
    return FightMath.getFinalHp(Attributes.from(monster.at?.ats));
  },

  /** Anger that a unit gains when it is hit. */
  hitRestoreRage(side: number, lost: number, totalHp: number) {
    const { angerValue, sufferParm, sufferConstant } = FightInit;
    const gain = Math.ceil(Math.max(1, (angerValue * sufferParm * lost) / totalHp) + sufferConstant);
    return Math.ceil(gain + gain * battlefield.extraRage(side));
  },

  /** Damage of one tap of the lead character, at the player's level or another. */
  characterAttack(level?: number) {
    const row = host.levelRow(level);
    let base = host.averageAttack();
    if (row) base = round(base * Number(row.clickparm));
    const tap = AirdropBuffSystem.getInst().getBuff(AirdropBuffSystem.BUFF_TYPE_CLICK);
    if (tap) base *= 1 + tap.value;
    return Number(row?.click ?? 0) + round(base * moraleFactors().attack * levelBuffFactors().attack);
  },

  /** What the lead character's skills go by. */
  characterSkillAttack() {
    return round(host.averageAttack() * moraleFactors().attack * levelBuffFactors().attack);
  },

  /** Where an attacker stands to strike, by the skill's release type. */
  getAtkPos({ range, coord, side }: Spot, releaseType?: number): Point {
    const direction = side === FightConst.SIDE_LEFT ? 1 : -1;
    let point = coord;
    let offset = range;
    if (releaseType === FightConst.RANGE_REMOTE3) {
      point = FightInit.COORD_LEFT[FightConst.POS_FIELD_CENTER];
      offset = CENTER_OFFSET;
    } else if (releaseType === FightConst.RANGE_REMOTE5) {
      point = coordinates(side)[FightConst.POS_ARMY_TOP];
      offset = 0;
    } else if (releaseType === FightConst.RANGE_REMOTE6) {
      point = coordinates(side)[FightConst.POS_ARMY_CENTER];
      offset = 0;
    }
    return { x: point.x + offset * direction, y: point.y };
  },

  /** The middle of the targets' front or back row, whichever the skill prefers and holds a target. */
  getLocal4Target(range: number, skill: SkillTemplate, targets: readonly { side: number; pos: number }[]): Spot {
    const position = SkillConfig.getInstance().getTargetTemplate(skill.targetid)?.position;
    const anyIn = (row: readonly number[]) => targets.some(({ pos }) => row.includes(pos));
    const back = position === 1 ? !anyIn(FRONT_ROW) : position === 2 && anyIn(BACK_ROW);
    const { side } = targets[0];
    return { range, side, coord: coordinates(side)[back ? FightConst.BACK_CENTER : FightConst.FRONT_CENTER] };
  },

  /** Battle milliseconds between two taps. */
  getLeadAttackInterval: () => Math.ceil(FightConst.clickAtkIntervalBase / FightInit.leadAtkTime),

  /** Most taps that may wait. */
  getLeadAttackLimit: () => 2 * battleSpeed.getTimeScale(),

  formatDamage: (damage: number) => BigNumUtils.format(damage),
};

/** What morale does for the player's side; nothing when no band holds it. */
export function moraleFactors(): Multipliers {
  const { morale } = host.levels;
  return toFactors(morale === undefined ? undefined : host.levels.getMoraleConfig(morale));
}

/** What the level buff does for the player's side. */
export function levelBuffFactors(): Multipliers {
  return toFactors(TableReader.row('dragon_levelbuff', host.levels.idleInfo?.blv ?? 0));
}

function toFactors(row?: { attack: string | number; life: string | number }): Multipliers {
  return { attack: Number(row?.attack ?? 1), life: Number(row?.life ?? 1) };
}
