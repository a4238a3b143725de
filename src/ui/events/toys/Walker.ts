import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Toy } from './Toy.ts';

export interface Step {
  x: number;
  y: number;
  /** The figure's horizontal scale: 1, or -1 for one that looks the other way. */
  facing?: number;
}

/** Carries whatever stands in it, such as a commander's figure, from place to place on a board. */
export class Walker extends Toy {
  /** Height of its hop on each step; 0: it walks. */
  hop = 0;
  /** How it moves between two places; evenly, unless told. */
  pace = (at: number): number => at;
  #goal: Step | undefined;

  stand({ x, y, facing = 1 }: Step): void {
    Object.assign(this, { x, y, scaleX: facing * Math.abs(this.scaleX) });
  }

  /** `arrived` hears of each place that it comes to. */
  walk(way: readonly Step[], msEach = 500, arrived: (index: number) => unknown = () => {}): Promise<boolean> {
    this.skip();
    this.#goal = way.at(-1);
    return this.play((done) => this.#go(way, 0, msEach, arrived, done));
  }

  protected override settle(): void {
    if (this.#goal) this.stand(this.#goal);
  }

  #go(way: readonly Step[], index: number, ms: number, arrived: (index: number) => unknown, done: () => void) {
    const step = way[index];
    if (!step) {
      done();
      return;
    }
    const { x, y } = this;
    this.pass(ms, (time) => {
      const at = this.pace(time);
      this.stand({ ...step, x: x + (step.x - x) * at, y: y + (step.y - y) * at - 4 * at * (1 - at) * this.hop });
    }, () => {
      arrived(index);
      this.#go(way, index + 1, ms, arrived, done);
    });
  }
}

registerSkinClass('Walker', Walker);
