/*
 * Plays out one wave's fight: an update drives the current action and, once that has ended, takes
 * the next from the natural round. Hits enter through doAttack and strike at once or wait as
 * pieces on the rounds' clock. A decided fight hands over to WaitForDead, so code that lets hits
 * land has to ask afterwards whether the fight is still on.
 */
import type { AbstractAction } from '../actions/AbstractAction.ts';
import { ActionType } from '../actions/ActionType.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { BattleLog } from '../BattleLog.ts';
import type { BattleMgr } from '../BattleMgr.ts';
import { battleSpeed } from '../battleSpeed.ts';
import type { DamageResultData } from '../DamageResultData.ts';
import { FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import type { BattleRoundState } from './BattleRoundState.ts';
import { NaturalRound } from './NaturalRound.ts';
import { SplitHits } from './SplitHits.ts';
import type { IGameState } from './StateMechine.ts';

const { DAMAGE_SPLIT_DELAY } = FightConst;

/** The fight: one action after the other, and every hit. */
export class InBattle implements IGameState {
  /** Battle milliseconds of this fight. */
  battleDuration = 0;
  /** Natural rounds begun. */
  roundCount = 0;
  /** Updates of this fight. */
  ticks = 0;
  private naturalRound!: NaturalRound;
  /** The action that a decided fight leaves behind ends within the next one. */
  private action?: AbstractAction;
  private readonly pieces = new SplitHits();

  constructor(private readonly battle: BattleMgr, private readonly rounds: BattleRoundState) {}

  enter() {
    this.battleDuration = this.roundCount = this.ticks = 0;
    this.naturalRound = new NaturalRound(this.battle.offensive, this.battle.defensive);
    this.battle.drawing.fightBegins();
  }

  exit() {
    // The pieces' times refer to a clock that setState puts back to 0, so leftovers would land at
    // wrong moments in the next fight.
    this.pieces.clear();
    this.battle.drawing.fightEnds();
  }

  Update(dt: number) {
    if (this.battle.isPaused) return;
    this.ticks++;
    this.battleDuration += dt;
    if (this.action) {
      this.landPieces();
      if (!this.action.Update(dt)) return;
      // the hits of this very update may have decided the fight
      if (!this.rounds.checkInBattle()) return;
    }
    this.readyNextAction();
  }

  private readyNextAction() {
    const { action } = this;
    // Cleared first, so that a finished action is not updated again when the natural round has no
    // successor.
    this.action = undefined;
    action?.exit();
    this.action = this.naturalRound.turnNextAction();
    if (!this.action) {
      this.rounds.setState('WaitForDead');
      return;
    }
    this.action.enter();
    if (this.action.type !== ActionType.START) return;
    this.roundCount++;
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG16, this.roundCount);
  }

  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData) {
    if (struck.isDead()) return;
    // With splitNum 3 at time 1000 and a gap of g, the pieces fall due at 1000, 1000 + g and 1000
    // + 2g; a time scale of 2 halves g.
    if (result.splitNum) this.pieces.add(attacker, struck, result, this.rounds.time, DAMAGE_SPLIT_DELAY / battleSpeed.getTimeScale());
    else struck.damaged(result, attacker);
    if (this.isOver()) this.rounds.setState('WaitForDead');
  }

  doHeal(unit: AIUnit, amount: number) {
    if (!unit.isDead()) unit.heal(amount);
  }

  private landPieces() {
    for (const { attacker, struck, result } of this.pieces.takeDue(this.rounds.time)) {
      // An earlier piece of this batch may have decided the fight; the rest are dropped.
      if (!this.rounds.checkInBattle()) return;
      this.doAttack(attacker, struck, result);
    }
  }

  private isOver() {
    const { offensive, defensive } = this.battle;
    if (defensive.isAllDead() || offensive.isAllDead()) return true;
    // Running out of time counts as a loss, since WaitForDead asks for dead defenders. The
    // duration stands still during a pause.
    return this.battle.isBossBattle() && this.battle.isDundeonBattleTimeOut(this.battleDuration);
  }
}
