import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

/** A level of a combination. */
export interface CombineLevel extends Readonly<Tables['herobook_group']> {
  heroIds: number[];
  attrs: KeyValue[];
}

interface Tier {
  data: Tables['herobook_target'];
  /** All that is granted up to it. */
  attrs: KeyValue[];
}

/** The tables of the handbook, and what is worked out from them once. */
export class IllustrateConfig {
  /** By combination, by level. */
  static readonly combineDatas = new Map<number, Map<number, CombineLevel>>();
  /** Heroes that several combinations need: how many. */
  static readonly combineAllHeroIdCount = new Map<number, number>();
  /** From which value on each tier counts; the first is nothing. */
  static targetValues: number[] = [];
  static targetPlusDataMap = new Map<number, Tier>();
  /** By hero, by grade. */
  static readonly heroGradeAttrMap = new Map<number, Map<number, KeyValue[]>>();
  /** By quality, by row of "herobook_upgrade": the value of all grades up to it. */
  static readonly gradeValueMap = new Map<number, Map<number, number>>();

  static getInitValue = (key: keyof Tables['herobook_init']): string => TableReader.getInit('herobook_init')[key];
  static getGradeConfig = (row: number) => TableReader.row('herobook_upgrade', row);
  static getAttrConfig = (hero: number) => TableReader.row('herobook_attrawards', hero);
  static getCountrySource = () => TableReader.rows('herobook_name');
  static getUpGradeConfig = (quality: number, level: number) =>
    TableReader.rows('herobook_upgrade').find((row) => row.quality === quality && row.level === level);

  static load(): void {
    IllustrateConfig.#readCombinations();
    IllustrateConfig.#readTiers();
    IllustrateConfig.#readGrades();
  }

  static #readCombinations() {
    const { combineDatas, combineAllHeroIdCount: uses } = IllustrateConfig;
    combineDatas.clear();
    uses.clear();
    for (const row of TableReader.rows('herobook_group')) {
      const heroIds = row.grouphero.split(',').map(Number);
      const levels = combineDatas.get(row.groupid) ?? new Map<number, CombineLevel>();
      combineDatas.set(row.groupid, levels.set(row.grouplevel, { ...row, heroIds, attrs: keyValues.toPairList(row.attr) }));
      if (row.grouplevel === 0) for (const id of heroIds) uses.set(id, (uses.get(id) ?? 0) + 1);
    }
    for (const [id, count] of uses) if (count < 2) uses.delete(id);
  }

  static #readTiers() {
    const rows = TableReader.rows('herobook_target');
    IllustrateConfig.targetValues = [0, ...rows.map(({ valuetarget }) => valuetarget)];
    let attrs: KeyValue[] = [];
    IllustrateConfig.targetPlusDataMap = new Map([{ id: 0, valuetarget: 0, attrawards: '' }, ...rows].map((data, tier) => {
      attrs = keyValues.mergekvs(attrs, keyValues.toPairList(data.attrawards));
      return [tier, { data, attrs }];
    }));
  }

  static #readGrades() {
    const { heroGradeAttrMap, gradeValueMap } = IllustrateConfig;
    heroGradeAttrMap.clear();
    gradeValueMap.clear();
    for (const { id, attr } of TableReader.rows('herobook_attrawards')) {
      heroGradeAttrMap.set(id, new Map(attr.split('|').map((list, i) => [i + 1, keyValues.toPairList(list)])));
    }
    for (const { id, quality, valueawards } of TableReader.rows('herobook_upgrade')) {
      const values = gradeValueMap.get(quality) ?? new Map<number, number>();
      gradeValueMap.set(quality, values.set(id, valueawards + (values.get(id - 1) ?? 0)));
    }
  }
}
