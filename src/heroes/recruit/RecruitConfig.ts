import { TableReader } from '../../core/tables/TableReader.ts';

type Setting = keyof Tables['recruit_init'];

/** What recruiting costs, and whom it may bring. */
export class RecruitConfig {
  /** The normal pool as the preview shows it. */
  static normalHeros: number[] = [];

  static init(): void {
    RecruitConfig.transformHeros();
  }

  static transformHeros(): void {
    RecruitConfig.normalHeros = RecruitConfig.getInitValue('normalShowHero').split(',').map(Number);
  }

  static getInitValue = (key: Setting): string => TableReader.getInit('recruit_init')[key];

  static getCampConfig = (camp: number) => TableReader.row('recruit_country', camp);
}
