/*
 * Runs the opening story's fight as a state machine with a single state. A hit enters through
 * doAttack and goes to that state, which either applies it at once or queues it in parts. Each
 * update first advances the shared clock and then lets the state deal out the parts that are due.
 * Call init first, since hits are refused until a state is set.
 */
import { MCDataCaches } from '../../core/clips/MCDataCaches.ts';
import { services } from '../../core/services.ts';
import type { DamageResultData } from '../../battle/simulation/DamageResultData.ts';
import { FightConst } from '../../battle/simulation/FightConst.ts';
import { SplitHits } from '../../battle/simulation/rounds/SplitHits.ts';
import type { IGameState, StateMechine } from '../../battle/simulation/rounds/StateMechine.ts';
import type { AIUnit } from '../../battle/simulation/units/AIUnit.ts';
import { singleton } from '../../framework/singleton.ts';

type RoundKey = 'InBattle';

/** The fight of the opening story: only the lead character strikes, until its enemies are dead. */
export class StoryRoundState implements StateMechine<RoundKey> {
  static readonly keep = true;

  /** Milliseconds in the present state. */
  time = 0;
  #key: RoundKey | undefined;
  readonly #states = { InBattle: new StoryInBattle(this) };

  static getInstance(): StoryRoundState {
    return singleton(StoryRoundState);
  }

  init(): void {
    this.setState('InBattle');
  }

  getState(): RoundKey | undefined {
    return this.#key;
  }

  /**
   * Entering the same state again still exits it first, so a second init drops queued hits. They
   * were timed on the clock that restarts here.
   */
  setState(key: RoundKey): void {
    this.time = 0;
    if (this.#key) this.#states[this.#key].exit();
    this.#key = key;
    this.#states[key].enter();
  }

  checkInBattle(): boolean {
    return this.#key === 'InBattle';
  }

  update(ms: number): void {
    this.time += ms;
    if (this.#key) this.#states[this.#key].Update();
  }

  /** False outside the fight: the hit is dropped. */
  doAttack(attacker: AIUnit | undefined, target: AIUnit, result: DamageResultData): boolean {
    if (!this.#key) return false;
    this.#states[this.#key].doAttack(attacker, target, result);
    return true;
  }
}

class StoryInBattle implements IGameState {
  readonly #hits = new SplitHits();

  constructor(readonly rounds: StoryRoundState) {}

  enter(): void {}

  exit(): void {
    this.#hits.clear();
    MCDataCaches.exitRecordBattleSkill();
  }

  Update(): void {
    // The clock in rounds runs on through a pause; parts that fall due meanwhile wait for the
    // first update after it.
    if (services.story.isPaused) return;
    for (const { attacker, struck, result } of this.#hits.takeDue(this.rounds.time)) this.doAttack(attacker, struck, result);
  }

  doAttack(attacker: AIUnit | undefined, target: AIUnit, result: DamageResultData): void {
    // Checked for queued parts too, as the target may have died since they were added.
    if (target.isDead()) return;
    if (result.splitNum) this.#hits.add(attacker, target, result, this.rounds.time, FightConst.DAMAGE_SPLIT_DELAY);
    else target.damaged(result, attacker);
    // Clears what is still queued but leaves the key set, so checkInBattle stays true.
    if (!services.story.getUnits(true, true).length) this.exit();
  }
}
