import type { AIUnit } from './units/AIUnit.ts';
import type { BattleDrawing } from './BattleDrawing.ts';
import type { DamageResultData } from './DamageResultData.ts';
import type { SeedRandom } from './SeedRandom.ts';

/** What fighters, skills, effects and buffs use of the battle around them. */
export interface Battlefield {
  readonly drawing: BattleDrawing;
  getSeedRandom(): SeedRandom;
  /** Takes a hit while the wave is fighting; false when the hit is dropped. */
  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData): boolean;
  /** Offers a hit of the player's side for the wave's record. */
  computerMaxHurt(position: number, damage: number): void;
  /** A unit of the enemy side has lost hit points, or died. */
  enemyHurt(lost: number): void;
  enemyKilled(): void;
  /** Whether a side goes on fighting when all its heroes have fallen. */
  isInvincible(side: number): boolean;
  /** By which share more anger than usual a side's units gain when they are hit. */
  extraRage(side: number): number;
}

/** The idle battle offers more: the lead character's skills strike in it. */
export interface IdleBattlefield extends Battlefield {
  /** Whether the wave is fighting. */
  readonly inBattle: boolean;
  stopBattle(stopped: boolean): void;
  characterSkill(skillId: number): void;
}

/** The idle battle enters itself here when it is made. */
export let idleBattlefield: IdleBattlefield;
/** The battle that is fighting now. */
export let battlefield: Battlefield;

export function setBattlefield(battle: IdleBattlefield) {
  battlefield = idleBattlefield = battle;
}

/** Fights another battle out, all at once, while the idle one holds its breath. */
export function fightMeanwhile<T>(battle: Battlefield, fight: () => T): T {
  const before = battlefield;
  battlefield = battle;
  try {
    return fight();
  } finally {
    battlefield = before;
  }
}
