import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Component } from '../../../engine/components/Component.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';

/** A light that has passed is seen a little longer: so it draws a tail. */
const FADE_MS = 170;
const ICON = 110;
const ALPHA = { taken: 0.5, dim: 0.45 };

export interface PrizeCell extends Skins.PrizeCellSkin {}

/** A prize of a ring. It shines while the light stands on it. */
export class PrizeCell extends Component {
  #isLit = false;
  #isDim = false;
  #isTaken = false;

  constructor() {
    super();
    this.skinName = 'skins.PrizeCellSkin';
  }

  get isLit(): boolean {
    return this.#isLit;
  }

  set isLit(value: boolean) {
    if (value === this.#isLit) return;
    this.#isLit = value;
    for (const light of [this.imgLight, this.imgEdge]) {
      stopTweens(light);
      if (value) Object.assign(light, { visible: true, alpha: 1 });
      else tween(light).to({ alpha: 0 }, FADE_MS).set({ visible: false });
    }
  }

  /** It waits in the dark while the light is elsewhere. */
  set isDim(value: boolean) {
    this.#isDim = value;
    this.#shade();
  }

  /** Without an award the cell stands empty. */
  show(award: AwardEntry | undefined, isTaken = false): void {
    this.place.visible = award !== undefined;
    if (award) this.place.show({ itemData: ItemConfig.getData(award.k), count: String(award.v) });
    this.#isTaken = this.imgTick.visible = isTaken;
    this.#shade();
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const light of [this.imgLight, this.imgEdge]) {
      stopTweens(light);
      Object.assign(light, { visible: this.#isLit, alpha: 1 });
    }
  }

  #shade() {
    this.place.alpha = (this.#isTaken ? ALPHA.taken : 1) * (this.#isDim ? ALPHA.dim : 1);
  }
}

export const cellScale = (size: number) => size / ICON;

registerSkinClass('PrizeCell', PrizeCell);
