import { DamageResultData } from '../DamageResultData.ts';
import { round } from '../FightMath.ts';
import type { AIUnit } from '../units/AIUnit.ts';

/** A piece of a split hit on its way. */
interface Piece {
  attacker?: AIUnit;
  struck: AIUnit;
  result: DamageResultData;
  at: number;
}

/** Hits that arrive in equal pieces, one after the other. Rounding may add to a hit or take from it. */
export class SplitHits {
  private pieces: Piece[] = [];

  add(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData, time: number, delay: number) {
    const count = result.splitNum!;
    for (let k = 0; k < count; k++) {
      const piece = DamageResultData.create(round(result.damage / count), result.isCritical, result.isBlocked);
      piece.incharge = result.incharge;
      piece.isBuff = result.isBuff;
      this.pieces.push({ attacker, struck, result: piece, at: time + k * delay });
    }
    DamageResultData.recover(result);
  }

  /** Those that are due, in their order: they are on their way no more. */
  takeDue(time: number) {
    if (!this.pieces.length) return [];
    const due = this.pieces.filter((piece) => piece.at <= time);
    this.pieces = this.pieces.filter((piece) => piece.at > time);
    return due;
  }

  clear() {
    this.pieces = [];
  }
}
