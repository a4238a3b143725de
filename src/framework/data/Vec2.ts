/**
 * A mutable point, 0/0 by default; a clone changes independently.
 */
export interface IVec2Like {
  x: number;
  y: number;
}

export class Vec2 implements IVec2Like {
  constructor(public x = 0, public y = 0) {}

  clone() {
    return new Vec2(this.x, this.y);
  }
}
