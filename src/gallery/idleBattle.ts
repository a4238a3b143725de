/*
 * Runs the idle battle on answers of its own: a campaign, fixed heroes and a set of host functions
 * take the place of what the game would supply. The campaign's counter decides each wave's
 * monsters and random seed, so the same wave number brings the same enemies. The host is set
 * before the battle is initialised, then timers are registered that advance the simulation and
 * draw it, and the change to the loading state comes last.
 */
import { IdleBattleDrawing } from '../battle/presentation/IdleBattleDrawing.ts';
import { FlutterTextProcessor } from '../battle/presentation/effects/FlutterTextProcessor.ts';
import { SkillRenderManager } from '../battle/presentation/skills/SkillRenderManager.ts';
import { World } from '../battle/presentation/World.ts';
import { MonsterTest } from '../battle/simulation/armies/MonsterTest.ts';
import type { MonsterRecord } from '../battle/simulation/armies/UnitInfo.ts';
import { BattleData } from '../battle/simulation/BattleData.ts';
import { type Campaign, setHost } from '../battle/simulation/BattleHost.ts';
import { BattleMgr, BattleState } from '../battle/simulation/BattleMgr.ts';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { FightMath } from '../battle/simulation/FightMath.ts';
import { gameHost } from '../battle/gameHost.ts';
import { SkillConfig } from '../battle/simulation/skills/SkillConfig.ts';
import { App } from '../framework/App.ts';

// The idle battle with a campaign of its own: full armies that meet again and again.

const HEROES = [21001, 22001, 23002, 21003, 22002, 24002];
const MECHA = 50001;
const ENEMY_SKINS = [310060, 310070, 310090, 310040, 310080, 310120, 310020, 310010, 310050];
/**
 * One pair of sk1 and sk2 for each enemy; the length of this list decides how many monsters a wave
 * has.
 */
const ENEMY_SKILLS = [[1101, 1206], [1102, 1205], [1101, 1207], [1103, 1202], [1104, 1201], [1102, 1210]];
const SHOT = 30011;
/** Battle milliseconds of a tick. */
const TICK_MS = 62.5;

/**
 * Builds a list of key and value pairs in which only 101 and 301 vary. Object.entries turns the
 * keys into strings, hence the conversion back to numbers.
 */
const attributes = (attack: number, life: number) =>
  Object.entries({ 101: attack, 201: 400, 301: life, 401: 0.12, 403: 0.25, 405: 1.6, 412: 60, 501: 1 })
    .map(([k, v]) => ({ k: Number(k), v }));

function monsters(wave: number): Record<string, MonsterRecord> {
  return Object.fromEntries(ENEMY_SKILLS.map(([sk1, sk2], i) => {
    // Skins move on by one with each wave and wrap around. The sixth monster (i = 5) of wave 5
    // gets index 10 % 9 = 1.
    const mr = ENEMY_SKINS[(i + wave) % ENEMY_SKINS.length];
    // Places count from 1 and ids from 900, so the first monster is 900 at place 1.
    return [i + 1, { id: 900 + i, n: '敌军', q: 3, sk1, sk2, mr, at: { ats: attributes(560, 5200) }, ic: 'head_tank_png' }];
  }));
}

/** Waves without end, each won as the server would have it. */
class Waves implements Campaign {
  readonly passLevel = 1;
  readonly chapter = { id: 2, scene: 10001 };
  readonly idleInfo = {};
  count = 0;

  getMoraleConfig() {
    return undefined;
  }

  getNpcGroup() {
    return { ms: monsters(this.count) };
  }

  startBattle() {
    const ms = monsters(this.count);
    // The sum is sent as both the current and the total health, so a wave begins undamaged.
    const hp = Object.values(ms).reduce((sum, monster) => sum + FightMath.getNpcFinalHp(monster), 0);
    BattleData.getInstance().updateFromServer({
      curLevel: 2, curProgress: 1, totalProgress: 10, enemyName: '', curEnemyHp: hp, totalEnemyHp: hp,
      isBossWave: false, duration: -1, enemyData: ms,
    });
    // Depends on the counter alone: wave 0 gets 4711, wave 1 gets 4742.
    BattleMgr.getInst().getSeedRandom().setSeed(4711 + this.count * 31);
  }

  async toNextBattle() {
    // getNpcGroup and startBattle both build their monsters from this counter, so raising it here
    // moves them on together.
    this.count++;
  }

  async execute() {}
  async castSkill() {}
  killUnit() {}
  getSkillCd = () => 0;
  getSkillIsOpen = () => true;
  getSkillOpenLv = () => 1;
  getSkillRemaUseNum = () => 1;
}

/** Starts the battle on its stage. Answers the campaign, which counts the waves: the stronger the heroes, the shorter. */
export function startIdleBattle(attack = 700) {
  const waves = new Waves();
  const heroes = HEROES.map((id) => ({ id, effectList: [id], getAttrbutes: () => attributes(attack, 9000) }));
  // The spread comes first, so gameHost still answers whatever is not replaced below it.
  setHost({
    ...gameHost,
    levels: waves,
    // Places start at 1 here too: the six heroes stand at 1 to 6 in the order of HEROES.
    formation: () => new Map(heroes.map((hero, i) => [i + 1, MonsterTest.getHero(hero)])),
    formationIds: () => HEROES,
    teamEffects: () => [],
    hero: (id) => {
      const hero = heroes.find((one) => one.id === id);
      // An id that is not among the heroes gives undefined instead of an object without
      // attributes.
      return hero && { attributes: hero.getAttrbutes() };
    },
    mecha: () => MonsterTest.getMecha({ tid: MECHA }, attributes(600, 4000)),
    averageAttack: () => 500,
    levelRow: () => undefined,
    shotTemplate: () => SkillConfig.getInstance().getSkillTemplate(SHOT),
    boosterTime: () => 0,
    invincibleLevel: () => 0,
    isConnected: () => true,
    resultsMayShow: () => false,
    playStory: () => false,
    openWin: () => {},
    openLose: () => {},
  });
  const battle = BattleMgr.getInst();
  battle.drawing = IdleBattleDrawing.getInst();
  battle.init();
  FlutterTextProcessor.getInst().context = battle;
  // The simulation is advanced 16 times a second with its time multiplied by the battle speed. The
  // two frame callbacks below draw with the time as it comes, unscaled.
  App.TimerMgr.doTimer(TICK_MS, 0, (ms) => battle.updateFrame(ms * battleSpeed.getTimeScale()), waves);
  App.TimerMgr.doFrame(1, 0, (ms) => World.instance.render(ms), waves);
  App.TimerMgr.doFrame(1, 0, (ms) => SkillRenderManager.getInst().render(ms), waves);
  battle.setState(BattleState.LoadRes);
  return waves;
}

