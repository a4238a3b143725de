import { Component } from '../../engine/components/Component.ts';
import { random } from '../../engine/loop.ts';
import type { Drop } from './DragonBoatGameViewModel.ts';

/** Degrees that it rocks to either side, and how fast. */
const SWAY = { angle: 14, ms: 260 };

export interface DownItem extends Skins.DownItemSkin {}

/** Something that falls. It is used again and again: `create` lets it fall, `release` takes it away. */
export class DownItem extends Component {
  data: Drop | undefined;
  #phase = 0;

  constructor() {
    super();
    this.skinName = 'skins.DownItemSkin';
  }

  create(drop: Drop, icon: string, width: number): void {
    this.data = drop;
    this.img.source = icon;
    this.x = random() * width;
    this.y = 0;
    this.#phase = random() * SWAY.ms;
    this.visible = true;
  }

  /** For the frame: down to `height`, where it stays until somebody takes it away. */
  fall(ms: number, height: number): void {
    if (!this.data) return;
    this.y = Math.min(height, this.y + (this.data.speed * ms) / 1000);
    this.img.rotation = Math.sin((this.y * SWAY.ms) / 10_000 + this.#phase) * SWAY.angle;
  }

  release(): void {
    this.data = undefined;
    this.img.source = undefined;
    this.visible = false;
  }
}
