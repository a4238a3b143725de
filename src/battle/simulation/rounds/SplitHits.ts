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

/** The equal pieces of a split hit. Rounding may add to it or take from it. */
export function piecesOf(result: DamageResultData) {
  const count = result.splitNum!;
  const pieces = Array.from({ length: count }, () => {
    const piece = DamageResultData.create(round(result.damage / count), result.isCritical, result.isBlocked);
    return Object.assign(piece, { incharge: result.incharge, isBuff: result.isBuff });
  });
  DamageResultData.recover(result);
  return pieces;
}

/** Hits that arrive in pieces, one after the other. */
export class SplitHits {
  private pieces: Piece[] = [];

  add(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData, time: number, delay: number) {
    piecesOf(result).forEach((piece, k) => this.pieces.push({ attacker, struck, result: piece, at: time + k * delay }));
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
