import { BattleState } from './BattleMgr.ts';
import { SmallBattle } from './SmallBattle.ts';

// One small wave that never changes: two heroes and a mecha against two monsters, without a screen.
// A test states its figures by hand, `npm run wave` prints them, `npm run bench` counts such waves.

export const referenceSettings = {
  angerValue: 100,
  recValue: 50,
  sufferParm: 0.5,
  sufferConstant: 5,
  attParm: 1,
  defParm: 1,
  defConstant: 5000,
  damLimit: -0.9,
  skillLimit: -0.9,
  blockParm: 0.5,
  minCritical: 1.1,
  seeThrough: 0.1,
  mapWaitTime: 0,
  leadAtkTime: 1,
  size: 1,
  mechaScale: 1,
};

const referenceTables = {
  skill_base: {
    1001: { type: 101, skilltype: 1, value: 1, targetid: 1 },
    1002: { type: 101, skilltype: 2, value: 1.5, bloodnum: 3, effect: '9001', targetid: 2 },
    1101: { type: 105, skilltype: 1, value: 0.8, targetid: 1 },
  },
  skill_target: {
    1: { type: 1, range: 1, position: 1, number: 1 },
    2: { type: 7, range: 1, position: 3, number: 6 },
  },
  skill_effect: {
    9001: {
      type: 302,
      value: '0.6,8001',
      targetid: -1,
      trigger: 2,
      triggervalue: '0',
      triggernode: 9,
      effectnode: 9,
      probability: 1,
    },
  },
  skill_buff: {
    8001: { type: 207, value: '0.2', trigger: 3, round: 2, form: 2, consult: 2, disappear: 2, overlap: 0 },
  },
};

export interface WaveResult {
  /** The text of the report. */
  rst: string;
  /** Natural rounds, and updates of the fight. */
  rounds: number;
  ticks: number;
  /** Random draws since the seed was set, and the state of the generator. */
  draws: number;
  state: number;
}

export class ReferenceWave extends SmallBattle {
  private result?: WaveResult;

  constructor() {
    super({
      settings: referenceSettings,
      tables: referenceTables,
      heroes: {
        1: {
          skills: [1001, 1002],
          values: { 101: 1000, 201: 500, 301: 8000, 401: 0.1, 403: 0.25, 405: 1.5, 417: 0.1, 418: 0.3 },
        },
        3: { skills: [1001], values: { 101: 800, 201: 400, 301: 7000, 403: 0.1, 405: 1.5, 412: 50 } },
      },
      mecha: 1101,
      monsters: {
        1: { skills: [1001, 1002], values: { 101: 700, 201: 600, 301: 9000, 401: 0.15, 403: 0.2, 405: 1.5 } },
        2: { skills: [1001], values: { 101: 600, 201: 300, 301: 6000, 403: 0.1, 405: 1.5, 419: 0.2, 420: 0.25 } },
      },
      levels: {
        morale: 1,
        getMoraleConfig: () => ({ attack: 1.1, life: 1.2 }),
        toNextBattle: (rst) => this.report(rst),
      },
      host: { levelRow: () => ({ click: 100, clickparm: 0 }) },
    });
  }

  /**
   * From the building of both armies to the report. `tap`: the lead character shoots once, as the tenth
   * tick of the fight begins.
   */
  play(seed: number, { tap = false } = {}): WaveResult {
    const { battle } = this;
    const fight = battle.battleRoundMgr.inBattle;
    this.seed = seed;
    this.result = undefined;
    battle.setState(BattleState.LoadRes);
    while (!this.result) {
      if (tap && battle.inBattle && fight.ticks === 9) battle.characterAtk();
      this.tick();
    }
    return this.result;
  }

  /** The figures of the moment in which the wave is reported. */
  private report(rst: string) {
    const { roundCount: rounds, ticks } = this.battle.battleRoundMgr.inBattle;
    this.result = { rst, rounds, ticks, draws: this.draws, state: this.battle.getSeedRandom().getSeed() };
    return this.answer();
  }
}
