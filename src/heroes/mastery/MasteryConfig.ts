/*
 * Gives access to the mastery tables. Heroes are found through a map that init() builds, so it
 * must run first; skills and settings are read from TableReader on each call.
 */
import { TableReader } from '../../core/tables/TableReader.ts';

/** Which heroes have mastery, and the skills that they can master. */
export class MasteryConfig {
  static masteryHeroMap = new Map<number, Tables['mastery_hero']>();

  static init(): void {
    // Keyed by heroid; of several rows for one hero the last wins.
    MasteryConfig.masteryHeroMap = new Map(TableReader.rows('mastery_hero').map((row) => [row.heroid, row]));
  }

  static getMasteryHero = (hero: number) => MasteryConfig.masteryHeroMap.get(hero);
  static getMasterySkill = (skill: number) => TableReader.row('mastery_skill', skill);
  static getInitValue = (key: keyof Tables['mastery_init']): string => TableReader.getInit('mastery_init')[key];
}
