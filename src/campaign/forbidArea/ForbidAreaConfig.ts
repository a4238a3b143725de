import { TableReader } from '../../core/tables/TableReader.ts';

const init = (key: keyof Tables['forbiddenarea_init']) => (): string => ForbidAreaConfig.getInitValue(key);

/** The tables of the forbidden area. */
export class ForbidAreaConfig {
  static getInitValue = (key: keyof Tables['forbiddenarea_init']): string => TableReader.getInit('forbiddenarea_init')[key];

  /** Items whose counts the pages of stages and of the exchange show. */
  static getTrainingShow = init('trainingShow');
  static getExchangeShow = init('exchangeShow');
  /** Up to which stage each day unlocks. */
  static getBarrierUnlock = init('barrierUnlock');
  static getMopCost = init('mopCost');
  static getBOSSNum = init('BOSSNum');
  static getBOSSKillCond = init('BOSSKillCond');
  static getBOSSHurtRewards = init('BOSSHurtRewards');
  static getBOSSChallengeRewards = init('BOSSChallengeRewards');
  static getMaxbarrier = init('Maxbarrier');
  static getSkillName = init('skillName');
  static getSkillIcon = init('skillIcon');

  static getForbidBarreConf = () => TableReader.rows('forbiddenarea_barrier');
  static getForbidServChallConf = () => TableReader.rows('forbiddenarea_servicechallenge');
  static getForbidArrBuffConf = () => TableReader.rows('forbiddenarea_arraybuff');
  static getForbidBossRankConf = () => TableReader.rows('forbiddenarea_bossrank');
  static getForbidTaskConf = () => TableReader.rows('forbiddenarea_task');
  static getForbidSuppGiftConf = () => TableReader.rows('forbiddenarea_supplygift');

  static getForbidBarreConfById = (stage: number) => TableReader.row('forbiddenarea_barrier', stage);
  static getFbArrBuffConfById = (id: number) => TableReader.row('forbiddenarea_arraybuff', id);
  static getForbidAwkConfByLv = (level: number) => TableReader.row('forbiddenarea_awaken', level);
  static getForbidAdvConfByLv = (level: number) => TableReader.row('forbiddenarea_advance', level);

  static getFbBuffConfByPosAndLv = (amplification: number, level: number) =>
    ForbidAreaConfig.getForbidArrBuffConf().findLast((row) => row.skillbar === amplification && row.level === level);
}
