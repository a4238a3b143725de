import { TableReader } from '../../core/TableReader.ts';
import { MonsterTest } from './armies/MonsterTest.ts';
import type { MonsterRecord } from './armies/UnitInfo.ts';
import type { AttribRecord } from './Attributes.ts';
import { BattleData } from './BattleData.ts';
import { type BattleHost, type Campaign, setHost } from './BattleHost.ts';
import { BattleMgr, BattleState } from './BattleMgr.ts';
import { CharacterSkill } from './CharacterSkill.ts';
import { FightInit } from './FightInit.ts';
import { FightMath } from './FightMath.ts';
import { SkillConfig } from './skills/SkillConfig.ts';

// One small wave that never changes: two heroes and a mecha against two monsters, without a screen.
// Tests state its figures by hand, `npm run wave` prints them, `npm run bench` counts such waves.

/** Battle milliseconds of a tick. */
export const TICK = 62.5;

type Rows = Record<number, Record<string, unknown>>;

const table = (rows: Rows) => new Map(Object.entries(rows).map(([id, row]) => [Number(id), { id: Number(id), ...row }]));

/** The tables of the wave, in the form in which the game's own are read. */
export function referenceTables() {
  const firstEnemy = { type: 1, range: 1, position: 1, number: 1 };
  return {
    fight_init: {
      angerValue: 100, recValue: 50, sufferParm: 0.5, sufferConstant: 5, attParm: 1, defParm: 1, defConstant: 5000,
      damLimit: -0.9, skillLimit: -0.9, blockParm: 0.5, minCritical: 1.1, seeThrough: 0.1, mapWaitTime: 0, leadAtkTime: 1,
      size: 1, mechaScale: 1,
    },
    fight_style: table({ 2: { time: 60 } }),
    skill_base: table({
      1001: { type: 101, skilltype: 1, value: 1, targetid: 1 },
      1002: { type: 101, skilltype: 2, value: 1.5, bloodnum: 3, effect: '9001', targetid: 2 },
      1101: { type: 105, skilltype: 1, value: 0.8, targetid: 1 },
    }),
    skill_target: table({ 1: firstEnemy, 2: { type: 7, range: 1, position: 3, number: 6 } }),
    skill_effect: table({
      9001: {
        type: 302, value: '0.6,8001', targetid: -1, trigger: 2, triggervalue: '0', triggernode: 9, effectnode: 9, probability: 1,
      },
    }),
    skill_buff: table({
      8001: { type: 207, value: '0.2', trigger: 3, round: 2, form: 2, consult: 2, disappear: 2, overlap: 0 },
    }),
    mecha_base: table({ 50001: { name: 'M', skill: 1101 } }),
  };
}

const attributes = (values: Record<number, number>): AttribRecord[] =>
  Object.entries(values).map(([k, v]) => ({ k: Number(k), v }));

const HEROES: { position: number; id: number; skills: number[]; values: Record<number, number> }[] = [
  {
    position: 1, id: 101, skills: [1001, 1002],
    values: { 101: 1000, 201: 500, 301: 8000, 401: 0.1, 403: 0.25, 405: 1.5, 417: 0.1, 418: 0.3 },
  },
  { position: 3, id: 102, skills: [1001], values: { 101: 800, 201: 400, 301: 7000, 403: 0.1, 405: 1.5, 412: 50 } },
];

const MONSTERS: Record<string, MonsterRecord> = {
  1: {
    id: 201, n: 'C', q: 1, sk1: 1001, sk2: 1002, mr: 0,
    at: { ats: attributes({ 101: 700, 201: 600, 301: 9000, 401: 0.15, 403: 0.2, 405: 1.5 }) },
  },
  2: {
    id: 202, n: 'D', q: 1, sk1: 1001, mr: 0,
    at: { ats: attributes({ 101: 600, 201: 300, 301: 6000, 403: 0.1, 405: 1.5, 419: 0.2, 420: 0.25 }) },
  },
};

const hero = ({ id, skills, values }: (typeof HEROES)[number]) =>
  ({ id, skills, attributes: attributes(values), getAttrbutes: () => attributes(values) });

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

/** Plays the wave again and again. Everything is real but the server, which answers at the next tick. */
export class ReferenceWave {
  readonly battle: BattleMgr;
  private answers: (() => void)[] = [];
  private result?: WaveResult;
  private draws = 0;
  private seed = 0;

  constructor() {
    TableReader.setData(referenceTables());
    FightInit.load();
    SkillConfig.forget();
    CharacterSkill.getInst().load();
    setHost(this.host());
    this.battle = BattleMgr.getInst();
    this.battle.init();
    this.countDraws();
  }

  /** From the building of both armies to the report. `tap`: the lead character shoots once, at the tenth tick of the fight. */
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

  tick() {
    const answers = this.answers;
    this.answers = [];
    for (const answer of answers) answer();
    this.battle.updateFrame(TICK);
  }

  private answer() {
    return new Promise<void>((resolve) => this.answers.push(resolve));
  }

  private countDraws() {
    const random = this.battle.getSeedRandom();
    const draw = random.getRandom;
    random.getRandom = (max, min) => {
      this.draws++;
      return draw.call(random, max, min);
    };
  }

  private startBattle() {
    let hp = 0;
    for (const monster of Object.values(MONSTERS)) hp += FightMath.getNpcFinalHp(monster);
    BattleData.getInstance().updateFromServer({
      curLevel: 1, curProgress: 1, totalProgress: 1, enemyName: '', curEnemyHp: hp, totalEnemyHp: hp, isBossWave: false,
      duration: -1, enemyData: MONSTERS,
    });
    this.answers.push(() => {
      this.battle.getSeedRandom().setSeed(this.seed);
      this.draws = 0;
    });
  }

  private report(rst: string) {
    const { roundCount: rounds, ticks } = this.battle.battleRoundMgr.inBattle;
    this.result = { rst, rounds, ticks, draws: this.draws, state: this.battle.getSeedRandom().getSeed() };
    return this.answer();
  }

  private host(): BattleHost {
    const levels: Campaign = {
      passLevel: 0,
      chapter: { id: 1, scene: 10001 },
      morale: 1,
      getMoraleConfig: () => ({ attack: 1.1, life: 1.2 }),
      getNpcGroup: () => ({ ms: MONSTERS }),
      startBattle: () => this.startBattle(),
      toNextBattle: (rst) => this.report(rst),
      execute: () => this.answer(),
      killUnit: () => undefined,
      castSkill: () => this.answer(),
      getSkillCd: () => 0,
      getSkillIsOpen: () => true,
      getSkillOpenLv: () => 1,
      getSkillRemaUseNum: () => 1,
    };
    return {
      levels,
      formation: () => new Map(HEROES.map((record) => [record.position, MonsterTest.getHero(hero(record))])),
      formationIds: () => HEROES.map(({ id }) => id),
      teamEffects: () => [],
      hero: (id) => HEROES.filter((record) => record.id === id).map(hero)[0],
      mecha: () => MonsterTest.getMecha({ tid: 50001 }, []),
      averageAttack: () => 0,
      levelRow: () => ({ click: 100, clickparm: 0 }),
      player: () => ({ name: '', headPicture: '' }),
      shotTemplate: () => undefined,
      boosterTime: () => 0,
      invincibleLevel: () => 0,
      waitsForFirstSkill: () => false,
      stopsBattle: () => false,
      tapped: () => undefined,
      playStory: () => false,
      tip: () => undefined,
      openSkillDetail: () => undefined,
      resultsMayShow: () => false,
      openWin: () => undefined,
      openLose: () => undefined,
      isConnected: () => true,
      loadResource: () => Promise.resolve(undefined),
      sleep: () => Promise.resolve(),
    };
  }
}
