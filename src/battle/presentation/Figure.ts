import type { Container } from '../../engine/display/Container.ts';
import type { Point } from '../../engine/display/space.ts';

/** Who casts a skill or is struck by one. */
export interface Fighter {
  readonly uid: string;
  /** 1 left, 2 right. */
  readonly side: number;
  readonly scale: number;
}

/** A figure on the battlefield: a unit's, or the lead character's. */
export interface Figure {
  readonly side: number;
  readonly display: Container;
  /** Its depth at rest. */
  readonly zIndex: number;
  /** Where effects and projectiles find it. */
  getCenterCoord(): Point;
  getScale(): number;
}
