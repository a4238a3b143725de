import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { Attribute } from '../../core/values/Attribute.ts';

export type EquipRow = Tables['equip_equip'] & ItemRow;
export type SmeltRow = Tables['equip_smelt'];
export type PotentialRow = Tables['equip_potential'];

const PIECES = { from: 32001, to: 39999 };
const NONE = '-1';
/** `expmax` of the level after which a piece can't be smelted any more. */
const LAST = -1;

const setting = (name: keyof Tables['equip_init']): string => TableReader.getInit('equip_init')[name] ?? '';
const byQuality = (name: keyof Tables['equip_init'], quality: number): number | undefined => keyValues.str2kvmap(setting(name))[quality];
const kinds = () => setting('potentialSet').split(';').map((kind) => kind.split(','));

/** What the tables tell of equipment. */
export class EquipConfig {
  /** The highest level of a piece. */
  static upgrade_max = 0;

  static load(): void {
    EquipConfig.upgrade_max = TableReader.rows('equip_upgrade').length;
    ItemConfig.regLoader(PIECES.from, PIECES.to, EquipConfig.of);
  }

  static of(id: number | string): EquipRow | undefined {
    return TableReader.row('equip_equip', Number(id));
  }

  static level(level: number): Tables['equip_upgrade'] | undefined {
    return TableReader.row('equip_upgrade', level);
  }

  static star(quality: number, position: number): Tables['equip_star'][] {
    return TableReader.rows('equip_star').filter((row) => row.quality === quality && row.pos === position);
  }

  static smelt(quality: number, position: number): SmeltRow[] {
    return TableReader.rows('equip_smelt').filter((row) => row.quality === quality && row.pos === position);
  }

  static starMax = (quality: number): number | undefined => byQuality('starMax', quality);
  static smeltMax = (quality: number): number | undefined => byQuality('smeltMax', quality);

  /** The lowest quality that gains stars. */
  static get starLimit(): number {
    return Number(setting('equipStarQuality'));
  }

  static get smeltLimit(): number {
    return Number(setting('equipSmeltQuality'));
  }

  /** What can be shown in the chat, and how many seconds apart. */
  static getShowConfig(): { quality: number; cd: number } {
    return { quality: Number(setting('equipShowQuality')), cd: Number(setting('showCD')) };
  }

  /** What can be turned into another piece, and for which item and count. */
  static getSubstituteConfig(): { quality: number; cost: string[] } {
    return { quality: Number(setting('equipSubstituteQuality')), cost: setting('equipSubstituteCost').split(':') };
  }

  /** All that smelting has given up to a level and the experience in it. */
  static computeSmeltAttr({ quality, pos }: EquipRow, level: number, experience: number): KeyValue[] {
    const reached = EquipConfig.smelt(quality, pos).filter(({ smeltlevel }) => smeltlevel <= level);
    const lists = reached.flatMap(({ smeltlevel, exp, expmax, smeltattr, breakattr }) => {
      if (smeltattr === NONE || breakattr === NONE) return [];
      const isPast = smeltlevel < level;
      const steps = Math.round((isPast ? expmax : experience) / exp);
      return [
        steps > 0 ? Attribute.transformAttr(smeltattr, steps) : [],
        isPast || expmax === LAST ? Attribute.transformAttr(breakattr) : [],
      ];
    });
    return Attribute.mixinAttr(1, ...lists);
  }

  /** Where the piece that a fragment makes is worn. */
  static judeEquipFramePosById(fragment: number): number {
    return TableReader.rows('equip_equip').find(({ equippatchid }) => equippatchid === fragment)?.pos ?? 0;
  }

  static getPotentialConfById(id: number): PotentialRow | undefined {
    return TableReader.row('equip_potential', id);
  }

  static getPotentialConf = (): PotentialRow[] => TableReader.rows('equip_potential');
  static getPotentialSuitConf = (): Tables['equip_potentialsuit'][] => TableReader.rows('equip_potentialsuit');
  static getPotentialEquipQuality = (): number => Number(setting('potentialEquipQuality'));
  static getPotentialSet = (): string => setting('potentialSet');
  static getPosPotential = (): string => setting('posPotential');
  static getAllPotentialId = (): number[] => kinds().map(([kind]) => Number(kind));
  static getFirstPotential = (): number => EquipConfig.getAllPotentialId()[0];
  static getLastPotential = (): number => EquipConfig.getAllPotentialId().at(-1)!;

  /** Of a kind of potential: its colour (1), name (2), picture (3), mark (4), clip (5). */
  static getPotentialInfoById(kind: number, field: number): string {
    return kinds().find(([id]) => Number(id) === kind)?.[field] ?? '';
  }

  static getPotentialGrpByEquipPos(position: number): number | undefined {
    return keyValues.str2kvmap(setting('posPotential'))[position];
  }
}

