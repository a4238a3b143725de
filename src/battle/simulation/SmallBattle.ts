/*
 * Runs the real battle manager against tables, a host and a campaign that are made up from plain
 * options. The constructor fills the shared tables and the host before it initialises the manager,
 * and from then on time moves only through `tick`. What the server would send waits in a queue,
 * which a tick empties before it advances the battle. Tables, host and manager are shared by the
 * whole program, so a new instance takes them over from the one before.
 */
import { TableReader } from '../../core/tables/TableReader.ts';
import { MonsterTest } from './armies/MonsterTest.ts';
import type { MonsterRecord } from './armies/UnitInfo.ts';
import type { AttribRecord } from './units/Attributes.ts';
import { BattleData } from './BattleData.ts';
import { type BattleHost, type Campaign, setHost } from './BattleHost.ts';
import { BattleMgr } from './BattleMgr.ts';
import { CharacterSkill } from './lead/CharacterSkill.ts';
import { FightInit } from './FightInit.ts';
import { FightMath } from './FightMath.ts';
import type { RoundStateKey } from './rounds/BattleRoundState.ts';
import { SkillConfig } from './skills/SkillConfig.ts';

/** Battle milliseconds of a tick. */
export const TICK = 62.5;

export interface Fighter {
  /**
   * Read for monsters only: a hero's id follows from its position, as 103 at position 3.
   */
  id?: number;
  /**
   * A monster uses the first two and ignores the rest.
   */
  skills?: readonly number[];
  /** Effects of a hero. */
  effects?: readonly number[];
  /** Attributes by their ids. */
  values: Readonly<Record<number, number>>;
  vocation?: number;
  sex?: number;
  region?: number;
  /** Kind of monster: 2 is a boss. */
  mt?: number;
}

type Fighters = Readonly<Record<number, Fighter>>;
export type Rows = Readonly<Record<number, Readonly<Record<string, unknown>>>>;

export interface SmallBattleOptions {
  /** Both sides by position. */
  heroes: Fighters;
  monsters: Fighters;
  /** The skill of a mecha. */
  mecha?: number;
  /** Settings of "fight_init", and rows of other tables by their ids. */
  settings: Readonly<Record<string, number>>;
  tables: Readonly<Record<string, Rows>>;
  /**
   * Entries here replace the defaults one by one. Replacing `levels` as a whole cuts the battle
   * off from this object's `levels`.
   */
  host?: Partial<BattleHost>;
  levels?: Partial<Campaign>;
}

const MECHA = 50001;
const FIRST_HERO = 100;
const FIRST_MONSTER = 200;

/**
 * The idle battle with a world of its own, for tests and measurements: everything is real but what is
 * around it. The server answers at the next tick.
 */
export class SmallBattle {
  readonly battle: BattleMgr;
  /** What the campaign says. */
  readonly levels: Campaign & { passLevel: number };
  /**
   * Read when the answer to a wave's start arrives, so a change made before that tick still counts
   * for the wave.
   */
  seed = 0;
  /** Random draws since the seed was set. */
  draws = 0;
  private answers: (() => void)[] = [];

  /**
   * The order matters: the settings and skills load from the tables set just before, and the
   * manager must find its host when it initialises. Given tables are spread last, so one named
   * "hero_base" or "mecha_base" replaces the generated one entirely instead of being merged with
   * it.
   */
  constructor(private readonly options: SmallBattleOptions) {
    this.levels = this.campaign();
    const tables = Object.entries(options.tables).map(([name, rows]) => [name, toTable(rows)]);
    const heroes = Object.entries(options.heroes).map(([position, { vocation, sex, region: country }]) => {
      return [FIRST_HERO + Number(position), { vocation, sex, country }] as const;
    });
    TableReader.setData({
      fight_init: options.settings,
      hero_base: toTable(Object.fromEntries(heroes)),
      mecha_base: toTable({ [MECHA]: { skill: options.mecha } }),
      ...Object.fromEntries(tables),
    });
    FightInit.load();
    SkillConfig.load();
    CharacterSkill.getInst().load();
    setHost({ ...this.host(), ...options.host });
    this.battle = BattleMgr.getInst();
    this.battle.init();
    this.countDraws();
  }

  /** One battle tick, after the server's answers. */
  tick() {
    // The queue is swapped before it runs, so what an answer queues waits for the following tick.
    // Plain callbacks take effect before the frame below; code that awaits a promise resumes only
    // after the caller's synchronous code has ended.
    const answers = this.answers;
    this.answers = [];
    for (const answer of answers) answer();
    this.battle.updateFrame(TICK);
  }

  /** Ticks until the round machine is in a state. */
  until(state: RoundStateKey) {
    // Loops without yielding, so nothing that awaits a promise can go on meanwhile. A state that
    // depends on such code, or that never comes, keeps this from returning.
    while (this.battle.battleRoundMgr.getState() !== state) this.tick();
  }

  /**
   * The result is undefined for an empty position, in spite of its type.
   */
  own(position: number) {
    return this.battle.getUnits(false).find((unit) => unit.upos === position)!;
  }

  enemy(position: number) {
    return this.battle.getUnits(true).find((unit) => unit.upos === position)!;
  }

  /** Something of the server's that comes at the next tick. */
  answer() {
    return new Promise<void>((resolve) => this.answers.push(resolve));
  }

  /**
   * Overrides `getRandom` on the generator object alone. The other operations draw through it, so
   * each adds one to the count. The method comes from the prototype, so a wrapper left by an
   * earlier instance is replaced rather than nested.
   */
  private countDraws() {
    const random = this.battle.getSeedRandom();
    const draw = Object.getPrototypeOf(random).getRandom as typeof random.getRandom;
    random.getRandom = (max, min) => {
      this.draws++;
      return draw.call(random, max, min);
    };
  }

  /**
   * Builds new records at each call. Without an id of its own, the monster at position 2 gets 202.
   */
  private monsters() {
    return Object.fromEntries(Object.entries(this.options.monsters).map(([position, fighter]) => {
      const [sk1, sk2] = fighter.skills ?? [];
      const monster: MonsterRecord = {
        id: fighter.id ?? FIRST_MONSTER + Number(position), n: `monster ${position}`, q: 1, sk1, sk2, mr: 0,
        at: { ats: toList(fighter.values) }, v: fighter.vocation, sx: fighter.sex, c: fighter.region, mt: fighter.mt,
      };
      return [position, monster];
    }));
  }

  private heroes() {
    // The ids must match the keys that the constructor gives "hero_base", or a hero has no row
    // there.
    return Object.entries(this.options.heroes).map(([position, { skills, values, effects: effectList }]) => {
      const attributes = toList(values);
      const id = FIRST_HERO + Number(position);
      return { position: Number(position), id, skills, effectList, attributes, getAttrbutes: () => attributes };
    });
  }

  /**
   * The wave data is in place at once, with full hit points summed over all monsters, and one
   * monster of kind 2 makes it a boss wave. Seed and count follow at the next tick, so draws made
   * before that don't count.
   */
  private startBattle() {
    const monsters = this.monsters();
    let hp = 0;
    for (const monster of Object.values(monsters)) hp += FightMath.getNpcFinalHp(monster);
    const isBossWave = Object.values(monsters).some(({ mt }) => mt === 2);
    BattleData.getInstance().updateFromServer({
      curLevel: 1, curProgress: 1, totalProgress: 1, enemyName: '', curEnemyHp: hp, totalEnemyHp: hp, isBossWave,
      duration: -1, enemyData: monsters,
    });
    this.answers.push(() => {
      this.battle.getSeedRandom().setSeed(this.seed);
      this.draws = 0;
    });
  }

  /**
   * The given levels come last and win over these defaults. The object is the one that the default
   * host hands out, so changing it during a fight reaches the battle.
   */
  private campaign(): Campaign & { passLevel: number } {
    return {
      passLevel: 0,
      chapter: { id: 1, scene: 10001 },
      // Without a morale band the factors for attack and life are both 1.
      getMoraleConfig: () => undefined,
      getNpcGroup: () => ({ ms: this.monsters() }),
      startBattle: () => this.startBattle(),
      toNextBattle: () => this.answer(),
      execute: () => this.answer(),
      killUnit: () => undefined,
      castSkill: () => this.answer(),
      getSkillCd: () => 0,
      getSkillIsOpen: () => true,
      getSkillOpenLv: () => 1,
      getSkillRemaUseNum: () => 1,
      ...this.options.levels,
    };
  }

  private host(): BattleHost {
    return {
      levels: this.levels,
      formation: () => new Map(this.heroes().map((hero) => [hero.position, MonsterTest.getHero(hero)])),
      formationIds: () => this.heroes().map(({ id }) => id),
      teamEffects: () => [],
      hero: (id) => this.heroes().find((hero) => hero.id === id),
      mecha: () => (this.options.mecha ? MonsterTest.getMecha({ tid: MECHA }, []) : undefined),
      // With no level row either, taps of the lead character do 0 damage unless a test overrides
      // this.
      averageAttack: () => 0,
      levelRow: () => undefined,
      player: () => ({ name: '', headPicture: '' }),
      shotTemplate: () => undefined,
      boosterTime: () => 0,
      invincibleLevel: () => 0,
      waitsForFirstSkill: () => false,
      stopsBattle: () => false,
      tapped: () => undefined,
      isCovered: () => false,
      mayFight: () => true,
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

/**
 * Object keys are strings, so they are turned back into numbers for lookups. A row that has an
 * `id` itself keeps it, though its key stays the same.
 */
function toTable(rows: Rows) {
  return new Map(Object.entries(rows).map(([id, row]) => [Number(id), { id: Number(id), ...row }]));
}

/**
 * Turns { 1: 50 } into [{ k: 1, v: 50 }], the form in which attributes arrive.
 */
function toList(values: Readonly<Record<number, number>>): AttribRecord[] {
  return Object.entries(values).map(([k, v]) => ({ k: Number(k), v }));
}
