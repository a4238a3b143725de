import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { EquipConfig, type EquipRow } from './EquipConfig.ts';
import type { EquipVo } from './EquipVo.ts';

export type SuitRow = Tables['equip_equipsuit'];
export type StarSuitRow = Tables['equip_starsuit'];
export type SmeltSuitRow = Tables['equip_smeltsuit'];
export type PotentialSuitRow = Tables['equip_potentialsuit'];

export interface SuitEffect {
  key: string;
  isActvie: boolean;
}

/** A member of a suit: its row, and the piece of it that the hero wears. */
interface Member {
  /** The piece that the hero wears. */
  v: EquipVo | undefined;
  /** Its row. */
  c: EquipRow;
}

export const membersOf = ({ equipid }: SuitRow): number[] => equipid.split(';').map(Number);

/** Which bonuses of a suit work for a hero. */
export class EquipSuit {
  static getSuit(suit: number | undefined): SuitRow | undefined {
    return suit ? TableReader.row('equip_equipsuit', suit) : undefined;
  }

  static getStarSuits(suit: number): StarSuitRow[] | undefined {
    return EquipSuit.getSuit(suit) && TableReader.rows('equip_starsuit').filter(({ suitid }) => suitid === suit);
  }

  static getStarSuit(id: number): StarSuitRow | undefined {
    return TableReader.row('equip_starsuit', id);
  }

  static getSmeltSuits(suit: number): SmeltSuitRow[] {
    return TableReader.rows('equip_smeltsuit').filter(({ suitid }) => suitid === suit);
  }

  static getSmeltSuit(id: number): SmeltSuitRow | undefined {
    return TableReader.row('equip_smeltsuit', id);
  }

  static getPotentialSuits(suit: number): PotentialSuitRow[] {
    return EquipConfig.getPotentialSuitConf().filter(({ suitid }) => suitid === suit);
  }

  static isWearSuit(hero: number | undefined, piece: number): EquipVo | undefined {
    return user.equip.wears.find(({ hid, id }) => hid === hero && id === piece);
  }

  /** The members by where they are worn. */
  static computedActiveSuit(hero: number | undefined, suit: number): Map<number, Member> {
    const row = EquipSuit.getSuit(suit);
    const members = row ? membersOf(row) : [];
    return new Map(members.map((id) => {
      const config = EquipConfig.of(id)!;
      return [config.pos, { v: EquipSuit.isWearSuit(hero, id), c: config }];
    }));
  }

  static countWorn(hero: number | undefined, suit: number): number {
    return [...EquipSuit.computedActiveSuit(hero, suit).values()].filter(({ v }) => v).length;
  }

  static isActiveStarSuit(hero: number, id: number): boolean {
    const row = EquipSuit.getStarSuit(id);
    return row !== undefined && hasAll(hero, row.suitid, ({ vo }) => vo.star >= row.starlevel);
  }

  static isActiveSmetlSuit(hero: number, { suitid, smeltlevel }: SmeltSuitRow): boolean {
    return hasAll(hero, suitid, ({ vo }) => vo.sl >= smeltlevel);
  }

  static isActivePotentialSuit(hero: number, { suitid, potential }: PotentialSuitRow): boolean {
    return hasAll(hero, suitid, ({ uid }) => services.build.judeIsActiveByPotentialTabType(uid, potential));
  }

  static isChangeSuitEffects(before: readonly SuitEffect[], after: readonly SuitEffect[]): boolean {
    if (!before.length || !after.length) return false;
    return before.some(({ isActvie }, place) => isActvie !== after[place]?.isActvie);
  }
}

/** The hero wears the whole suit, and each piece has come so far. */
function hasAll(hero: number, suit: number, test: (piece: EquipVo) => boolean) {
  const members = [...EquipSuit.computedActiveSuit(hero, suit).values()];
  return members.length > 0 && members.every(({ v }) => v && test(v));
}
