/*
 * Holds the skill, effect, buff and target rows in one shared instance, built at first use and
 * dropped on reset. Building reads the four tables, turns their numeric columns into numbers and
 * then gives each effect row its trigger. Lookups hand out the shared rows themselves, so a change
 * to one reaches all its users.
 */
import { TableReader } from '../../../core/tables/TableReader.ts';
import { onReset } from '../../../engine/reset.ts';
import { createEffectTrigger } from '../triggers/EffectTriggerFactory.ts';
import { BuffTemplate } from './BuffTemplate.ts';
import { EffectTemplate } from './EffectTemplate.ts';
import { SkillTemplate } from './SkillTemplate.ts';
import { TargetTemplate } from './TargetTemplate.ts';

interface RecordClass<T> {
  new (row: any): T;
  readonly configName: string;
  readonly numbers: readonly string[];
}

/** The rules of all skills, effects, targets and buffs, by id. */
export class SkillConfig {
  /** Pictures of the battle's floating marks. */
  static readonly Assets = {
    blocked: 'zd_fonts_gd_png',
    skill: 'zd_img_gyc_png',
    aim: 'zd_db_jujibaxin_01',
    crit: 'zd_fonts_bj_png',
    empty: '',
    anger: 'zd_db_nuqijineng_001',
  } as const;

  private static instance?: SkillConfig;

  static {
    onReset(() => (this.instance = undefined));
  }

  readonly effectTempMap = load(EffectTemplate);
  readonly skillTempMap = load(SkillTemplate);
  readonly buffTempMap = load(BuffTemplate);
  readonly targetTempMap = load(TargetTemplate);

  private constructor() {
    // The field initialisers have run by now, so triggers are made from converted cells.
    for (const row of this.effectTempMap.values()) row.setEffectTrigger(createEffectTrigger(row));
  }

  static getInstance() {
    return (this.instance ??= new SkillConfig());
  }

  /** Builds it anew from the tables. */
  static load() {
    // Skills made earlier keep the templates they looked up in the old instance.
    this.instance = new SkillConfig();
  }

  getSkillTemplate(id: number) {
    // Map keys are compared strictly: the text '1001' would miss the key 1001. An unknown id gives
    // undefined.
    return this.skillTempMap.get(Number(id));
  }

  getEffectTemplate(id: number) {
    return this.effectTempMap.get(Number(id));
  }

  getBuffTemplate(id: number) {
    return this.buffTempMap.get(Number(id));
  }

  getTargetTemplate(id: number) {
    return this.targetTempMap.get(Number(id));
  }
}

/** Cells come as numbers or as texts; the rules compare numbers, and an empty cell is an absent one. */
function load<T extends object>(type: RecordClass<T>): Map<number, T> {
  const records = TableReader.loadValue(type);
  for (const record of records.values()) {
    const cells = record as Record<string, unknown>;
    for (const column of type.numbers) {
      const cell = cells[column];
      // '3' becomes 3. Number('') would be 0, which as an effect's targetid means the holder.
      cells[column] = cell === undefined || cell === '' ? undefined : Number(cell);
    }
  }
  return records;
}
