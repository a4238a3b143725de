import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Component } from '../../../engine/components/Component.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';

/** A light that has passed is seen a little longer: so it draws a tail. */
const FADE_MS = 260;
const ICON = 110;

export interface PrizeCell extends Skins.PrizeCellSkin {}

/** A prize of a ring. It shines while the light stands on it. */
export class PrizeCell extends Component {
  #isLit = false;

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
    stopTweens(this.grpLight);
    if (value) Object.assign(this.grpLight, { visible: true, alpha: 1 });
    else tween(this.grpLight).to({ alpha: 0 }, FADE_MS).set({ visible: false });
  }

  /** Without an award the cell stands empty. */
  show(award: AwardEntry | undefined, isTaken = false): void {
    this.place.visible = award !== undefined;
    if (award) this.place.show({ itemData: ItemConfig.getData(award.k), count: String(award.v) });
    this.place.alpha = isTaken ? 0.5 : 1;
    this.imgTick.visible = isTaken;
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.grpLight);
    Object.assign(this.grpLight, { visible: this.#isLit, alpha: 1 });
  }
}

export const cellScale = (size: number) => size / ICON;

registerSkinClass('PrizeCell', PrizeCell);
