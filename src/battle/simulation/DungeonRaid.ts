import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { UnitArrayBuild4Avatar, UnitArrayBuild4Npc } from './armies/UnitArrayBuild.ts';
import { AutoClickThunder } from './lead/AutoClickThunder.ts';
import { BattleData } from './BattleData.ts';
import { host } from './BattleHost.ts';
import type { BattleMgr } from './BattleMgr.ts';
import { battleSpeed } from './battleSpeed.ts';
import { FightConst } from './FightConst.ts';
import { FightMath, levelBuffFactors, moraleFactors } from './FightMath.ts';
import { parts } from './skills/cells.ts';
import { TransMission } from './TransMission.ts';

/** The idle battle's field: builds the armies, starts waves, and keeps the lead character's taps. */
export class DungeonRaid {
  readonly avatarBuilder = new UnitArrayBuild4Avatar();
  readonly enemyBuilder = new UnitArrayBuild4Npc();
  readonly transMission: TransMission;
  readonly autoClickThunder: AutoClickThunder;

  /** Taps that wait, and the most that can. */
  private clickAtkQueue = 0;
  private clickLimit = 2;
  /** Least time between two taps, and what is left of it. */
  private clickAtkInterval: number = FightConst.clickAtkIntervalBase;
  private clickAtkTime = 0;
  /** Scene of the last wave started. */
  private curChapterScene?: number;
  /** Until then clouds cover the change of the battlefield. */
  landComes?: Promise<unknown>;

  constructor(private readonly battle: BattleMgr) {
    this.transMission = new TransMission(battle);
    this.autoClickThunder = new AutoClickThunder(() => this.clickAttack(), this.clickAtkInterval);
    const events = EventMgr.inst;
    events.on(GameEvent.BATTLE_CLICK, this.handleTouchEvent, this);
    events.on(GameEvent.BATTLE_ON_SET_CLICK, this.onSetAutoClick, this);
    events.on(GameEvent.BATTLE_ON_SET_SUPER_CLICK, this.onSetTransMission, this);
    events.on(GameEvent.BATTLE_CHANGE_SPEED_SUCCESS, this.changeTimer, this);
  }

  init() {
    this.changeTimer();
    this.clickLimit = FightMath.getLeadAttackLimit();
    this.onSetAutoClick();
  }

  // armies

  actArrayPrepare() {
    const army = this.avatarBuilder.create(moraleFactors(), levelBuffFactors());
    army.setSide(FightConst.SIDE_CHARACTER);
    return army;
  }

  pasArrayPrepare() {
    const army = this.enemyBuilder.create();
    army.setSide(FightConst.SIDE_ENEMY);
    return army;
  }

  // waves

  /** Whether clouds cover a change of the battlefield: never for the first one. */
  isShowCloud() {
    const scene = host.levels.chapter?.scene;
    const changes = battleSpeed.isIdleScene() && this.curChapterScene !== undefined && this.curChapterScene !== scene;
    this.landComes = changes ? this.battle.drawing.showClouds() : undefined;
    return changes;
  }

  toNextBattle() {
    this.curChapterScene = host.levels.chapter?.scene;
    this.battle.drawing.waveStarts(this.curChapterScene ?? 0);
  }

  startBattle() {
    host.levels.startBattle();
    if (this.isBossBattle() && this.bossNotice[0]) this.battle.drawing.bossComing();
  }

  /** Whether the chapter's boss announces itself, and the hero id of its introduction. */
  get bossNotice() {
    return parts(host.levels.chapter?.ifbossdes);
  }

  isBossBattle() {
    return BattleData.getInstance().isBossWave;
  }

  // taps

  update(dt: number) {
    this.clickAtkTime = Math.max(0, this.clickAtkTime - dt);
    if (this.clickAtkQueue > 0 && this.clickAtkTime <= 0) {
      this.clickAtkTime = this.clickAtkInterval;
      this.clickAtkQueue--;
      this.clickAttack();
    }
    if (!this.battle.isPaused) this.autoClickThunder.update(dt);
    this.battle.drawing.update(dt);
  }

  private clickAttack() {
    this.battle.characterAtk();
  }

  /** The player taps the battlefield. */
  private handleTouchEvent() {
    if (this.battle.isBackground() || !this.battle.inBattle || this.autoClickThunder.isActive) return;
    if (this.clickAtkQueue < this.clickLimit) this.clickAtkQueue++;
    host.tapped();
  }

  private onSetAutoClick() {
    this.autoClickThunder.setTotalTime(host.boosterTime());
  }

  private onSetTransMission({ data }: { data?: { speed?: number; totalTime: number } }) {
    if (data) this.transMission.setData(data.totalTime, data.speed);
  }

  private changeTimer() {
    this.clickAtkInterval = FightMath.getLeadAttackInterval();
    this.autoClickThunder.setAttackDelay(this.clickAtkInterval);
  }
}
