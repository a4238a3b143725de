import type { AIUnit } from './units/AIUnit.ts';
import type { BattleDrawing } from './BattleDrawing.ts';
import type { DamageResultData } from './DamageResultData.ts';
import type { SeedRandom } from './SeedRandom.ts';

/** What fighters, skills, effects and buffs use of the battle around them: `BattleMgr` offers it. */
export interface Battlefield {
  readonly drawing: BattleDrawing;
  getSeedRandom(): SeedRandom;
  /** Takes a hit while the wave is fighting; false when the hit is dropped. */
  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData): boolean;
  /** Offers a hit of the player's side for the wave's record. */
  computerMaxHurt(position: number, damage: number): void;
  /** A unit of the enemy side has died. */
  enemyKilled(): void;

  // for the lead character's skills
  /** Whether the wave is fighting. */
  readonly inBattle: boolean;
  stopBattle(stopped: boolean): void;
  characterSkill(skillId: number): void;
}

/** The running battle. There is one, and it enters itself here when it is made. */
export let battlefield: Battlefield;

export function setBattlefield(battle: Battlefield) {
  battlefield = battle;
}
