import type { AIUnit } from '../units/AIUnit.ts';
import type { BattleMgr } from '../BattleMgr.ts';
import type { DamageResultData } from '../DamageResultData.ts';
import { BattleFail, BattleOver, BossIntrduce, EnemyEnter, NextBattlefield, RoundStart } from './fieldStates.ts';
import { InBattle } from './InBattle.ts';
import type { IGameState, StateMechine } from './StateMechine.ts';
import { WaitForDead } from './WaitForDead.ts';

export type RoundStateKey =
  | 'NextField' | 'EnemyEnter' | 'BossIntrduce' | 'RoundStart' | 'InBattle' | 'WaitForDead' | 'BattleOver' | 'Fail';

/**
 * One wave of the idle battle:
 *
 *   NextField     the enemy army is built, the server hears that the wave starts
 *   EnemyEnter    the enemies walk in
 *   BossIntrduce  a boss is introduced
 *   RoundStart    effects get ready
 *   InBattle      the fight, until a side is dead or a boss has run out of time
 *   WaitForDead   the last ones fall; a won wave is reported
 *   BattleOver    won; or Fail: lost
 */
export class BattleRoundState implements StateMechine<RoundStateKey> {
  /** Battle milliseconds in the present state. */
  time = 0;
  readonly inBattle: InBattle;
  private key?: RoundStateKey;
  private readonly states: Record<RoundStateKey, IGameState>;

  constructor(battle: BattleMgr) {
    this.inBattle = new InBattle(battle, this);
    this.states = {
      NextField: new NextBattlefield(battle, this),
      EnemyEnter: new EnemyEnter(battle, this),
      BossIntrduce: new BossIntrduce(battle, this),
      RoundStart: new RoundStart(battle, this),
      InBattle: this.inBattle,
      WaitForDead: new WaitForDead(battle, this),
      BattleOver: new BattleOver(battle, this),
      Fail: new BattleFail(battle, this),
    };
  }

  /** The next wave. */
  init() {
    this.setState('NextField');
  }

  update(dt: number) {
    this.time += dt;
    if (this.key) this.states[this.key].Update(dt);
  }

  /** Given up: no hit counts any more. */
  stop() {
    if (this.key) this.states[this.key].exit();
    this.key = undefined;
  }

  getState() {
    return this.key;
  }

  setState(key: RoundStateKey) {
    this.time = 0;
    this.stop();
    this.key = key;
    this.states[key].enter();
  }

  checkInBattle() {
    return this.key === 'InBattle';
  }

  /** Every hit of a wave comes here. False when it comes too early or too late and is dropped. */
  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData) {
    if (!this.checkInBattle()) return false;
    this.inBattle.doAttack(attacker, struck, result);
    return true;
  }

  doHeal(unit: AIUnit, amount: number) {
    if (this.checkInBattle()) this.inBattle.doHeal(unit, amount);
  }
}
