import { TableReader } from '../../core/tables/TableReader.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';

/** Share of the height that lies below the front row's feet, and how much smaller and higher those behind stand. */
const GROUND = 0.17;
const BEHIND = { scale: 0.8, up: 0.12 };
const FULL_HEIGHT = 200;
const LARGEST = 1.15;
/** Their power is written at the upper left: in a low picture they stand beside it, in a high one below it, too. */
const ROOM = { beside: 0.45, below: 0.2, end: 0.87 };
/** Where each position stands, as shares of that room; those behind are drawn first. */
const PLACES = [[6, 1], [5, 0.5], [4, 0], [3, 0.76], [1, 0.24]] as const;
const FRONT = 3;

/** A barrier's enemies in front of it, the first one in the middle of them. */
export class Foes {
  #figures: SpineAnimator[] = [];

  constructor(private readonly group: Group) {}

  show({ ws }: LineUpInfo): void {
    this.clear();
    const { width, height } = this.group;
    const start = height > FULL_HEIGHT ? ROOM.below : ROOM.beside;
    for (const [place, share] of PLACES) {
      const picture = TableReader.row('skin_base', ws[place]?.md ?? 0)?.picture;
      if (!picture) continue;
      const isBehind = place > FRONT;
      const scale = Math.min(LARGEST, height / FULL_HEIGHT) * (isBehind ? BEHIND.scale : 1);
      const figure = Rorizedova.createArmature(picture);
      Object.assign(figure, {
        x: width * (start + (ROOM.end - start) * share), y: height * (1 - GROUND - (isBehind ? BEHIND.up : 0)), scaleX: scale, scaleY: scale,
      });
      figure.play('idle', true);
      this.#figures.push(this.group.addChild(figure));
    }
  }

  clear(): void {
    for (const figure of this.#figures) {
      figure.removeSelf();
      figure.destroy();
    }
    this.#figures = [];
  }
}
