/*
 * Gives typed access to the command tables and registers the commands with ItemConfig, so that
 * their ids can be looked up as items. load has to run before upgrade_max is read, because the
 * value is 0 until then.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { onReset } from '../../engine/reset.ts';

export type CommandRow = Tables['command_base'];
export type PairRow = Tables['command_quality'];

const IDS = { first: 74001, last: 77010 };

/** The tables of the commands, which are items too. */
export class DeployConfig {
  /** The highest level. */
  static upgrade_max = 0;

  static load(): void {
    // The number of rows serves as the highest level, which relies on the table having one row per
    // level.
    DeployConfig.upgrade_max = TableReader.rows('command_level').length;
    // The getter can be passed on its own, as it is an arrow function and needs no this.
    ItemConfig.regLoader(IDS.first, IDS.last, DeployConfig.getDeployBaseVo);
  }

  static getDeployBases = (): CommandRow[] => TableReader.rows('command_base');
  static getDeployBasesByQuality = (quality: number): CommandRow[] =>
    DeployConfig.getDeployBases().filter((row) => row.quality === quality);
  static getDeployBaseVo = (id: number) => TableReader.row('command_base', id);
  static getDeployTalentVo = (id: number) => TableReader.row('command_talent', id);
  static getDeployLevelVo = (level: number) => TableReader.row('command_level', level);
  static getQualityBases = (): PairRow[] => TableReader.rows('command_quality');
  static getQualityBaseVo = (quality: number) => TableReader.row('command_quality', quality);
  static getInitValue = (name: keyof Tables['command_init']): string | undefined => TableReader.getInit('command_init')[name];
}

// A reset puts the level back to its value before load.
onReset(() => {
  DeployConfig.upgrade_max = 0;
});
