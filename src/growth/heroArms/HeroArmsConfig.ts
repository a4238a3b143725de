/*
 * Gives typed access to the tables of the arms, their levels, steps, talents and marks, and to the
 * settings in `arms_init`, which are parsed from text. `load` makes arms known to `ItemConfig`
 * under their id range, so they can be looked up like other items.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

type Setting = keyof Tables['arms_init'];

const IDS = { first: 94001, last: 97004 };

const getInitValue = (name: Setting): string => TableReader.getInit('arms_init')[name];
/**
 * For settings that are plain lists: "4;5" becomes [4, 5].
 */
const numbersOf = (name: Setting) => getInitValue(name).split(';').map(Number);
const pairsOf = (name: Setting) => keyValues.str2kv(getInitValue(name));

/** The tables of the heroes' arms. */
export const HeroArmsConfig = {
  load(): void {
    ItemConfig.regLoader(IDS.first, IDS.last, HeroArmsConfig.heroArmsVo);
  },

  getInitValue,
  // `Number` also lets ids through that arrive as text, such as the keys of an object.
  heroArmsVo: (id: number) => TableReader.row('arms_arms', Number(id)),
  heroArmsTalentVo: (id: number) => TableReader.row('arms_talent', Number(id)),
  /** What reaching a level costs. */
  heroArmsUpVo: (level: number) => TableReader.row('arms_upgrade', level),
  heroArmsStepUpVo: (step: number) => TableReader.row('arms_advance', step),
  heroArmsMarkVo: (id: number) => TableReader.row('arms_mark', Number(id)),
  heroArmsMarkLvVo: (level: number) => TableReader.row('arms_marklevel', level),

  // This and the settings below are getters, so the tables are read at each use and not when the
  // module is imported.
  get heroArmsConf(): Tables['arms_arms'][] {
    return TableReader.rows('arms_arms');
  },

  get heroArmsMark(): Tables['arms_mark'][] {
    return TableReader.rows('arms_mark');
  },

  /** Qualities whose arms carry marks. */
  get markColor(): number[] {
    return numbersOf('markColor');
  },

  /** The mark level that opens each slot. */
  get openLevel(): number[] {
    return numbersOf('openLevel');
  },

  get markNum(): KeyValue[] {
    return pairsOf('markNum');
  },

  get markCost(): KeyValue {
    return keyValues.str2kv1(getInitValue('markCost'));
  },

  get lockNum(): KeyValue[] {
    return pairsOf('lockNum');
  },

  /** "2;1:50|3;1:100": what a lock costs that brings the locked marks to that number. */
  get lockCost(): string {
    // Handed out as text, since it nests a price within each entry; whoever uses it has to split
    // it.
    return getInitValue('lockCost');
  },

  get maxLevel(): KeyValue[] {
    return pairsOf('maxLevel');
  },
};
