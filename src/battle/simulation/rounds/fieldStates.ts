/*
 * Leads a wave up to its fight and away from it. Building the enemy army, walking in, introducing
 * a boss and getting effects ready follow one another, each state choosing its successor through
 * the rounds; the two final states hand the result to the battle. The state objects serve wave
 * after wave, and their waits are measured on the rounds' clock, which restarts at every change of
 * state.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { AirdropBuffSystem } from '../airdrops/AirdropBuffSystem.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { host } from '../BattleHost.ts';
import type { BattleMgr } from '../BattleMgr.ts';
import { battleSpeed } from '../battleSpeed.ts';
import { AIConfig, FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import type { BattleRoundState } from './BattleRoundState.ts';
import type { IGameState } from './StateMechine.ts';

// The states of a wave around its fight.

const BOSS_DELAY = 500;

abstract class RoundState implements IGameState {
  constructor(protected readonly battle: BattleMgr, protected readonly rounds: BattleRoundState) {}

  enter() {}

  exit() {}

  Update(_dt: number) {}
}

export class NextBattlefield extends RoundState {
  override enter() {
    this.battle.drawing.nextField();
    this.battle.createNpcToBattle();
    // setState enters the next state at once, so the enemies are already walking when toNextBattle
    // runs. The army has to exist before this, because EnemyEnter places its units.
    this.rounds.setState('EnemyEnter');
    this.battle.toNextBattle();
  }
}

export class EnemyEnter extends RoundState {
  override enter() {
    for (const { drawing } of this.battle.getUnits(false)) drawing.playAction('walk', true);
    for (const unit of this.battle.getUnits(true)) this.walkIn(unit);
  }

  private walkIn(unit: AIUnit) {
    const { coord } = unit.getInfo();
    const outwards = unit.side === FightConst.SIDE_RIGHT ? 1 : -1;
    // With an offset of 200, a unit bound for x 300 starts at 500 on the right side and at 100 on
    // the other.
    unit.drawing.pos({ x: coord.x + AIConfig.ENTER_OFFSET_X * outwards, y: coord.y });
    unit.drawing.setVisible(true);
    unit.drawing.moveTo(coord, this.duration);
    unit.drawing.playAction('walk', true);
  }

  private get duration() {
    // Worked out anew at each call: a change of speed during the walk shifts the end of this
    // state, but not the moves already begun.
    return AIConfig.ENTER_TIME / battleSpeed.getTimeScale();
  }

  override Update() {
    if (this.rounds.time < this.duration) return;
    this.battle.enterWaitBattleStart();
    this.rounds.setState('BossIntrduce');
  }

  override exit() {
    // Puts everybody exactly in place, even if the walk was cut short by stop().
    for (const unit of this.battle.bothSides(true)) {
      unit.drawing.pos(unit.getInfo().coord);
      unit.drawing.playAction('idle', true);
    }
  }
}

/** Waits for what comes between two levels, and for the player to have seen who comes. */
export class BossIntrduce extends RoundState {
  private asked = false;

  override enter() {
    // Left set, it would let the next wave skip both mayFight and its own introduction.
    this.asked = false;
  }

  override Update() {
    if (!this.asked && !host.mayFight()) return;
    if (!this.battle.isShowBossIntrduce()) {
      this.rounds.setState('RoundStart');
      return;
    }
    if (this.rounds.time < BOSS_DELAY) return;
    // The first pass opens the introduction; later ones stay here until it is closed.
    if (!this.asked || this.battle.drawing.isBossIntroductionOpen()) {
      this.battle.showBossIntrduce();
      this.asked = true;
    } else this.rounds.setState('RoundStart');
  }
}

export class RoundStart extends RoundState {
  override enter() {
    // Must come first: entering InBattle leaves this state at once, and the armies have to have
    // met by then.
    this.battleStartInit();
    this.rounds.setState('InBattle');
  }

  private battleStartInit() {
    this.battle.offensive.meet(this.battle.defensive);
    const buff = AirdropBuffSystem.getInst().getBuff(AirdropBuffSystem.BUFF_TYPE_ATTR);
    if (buff) EventMgr.inst.event(GameEvent.BATTLE_AIRDROP_ATTR, buff);
  }
}

export class BattleOver extends RoundState {
  override Update() {
    // With a mapWaitTime of 0 the first update already passes.
    if (this.rounds.time >= FightInit.mapWaitTime) this.battle.doBattleWin();
  }
}

export class BattleFail extends RoundState {
  override Update() {
    if (this.rounds.time >= FightInit.mapWaitTime) this.battle.doBattleLose();
  }
}
