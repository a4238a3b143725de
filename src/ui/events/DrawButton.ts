import type { TextFlow } from '../../engine/text/markup.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { coinsFirst } from './coinsFirst.ts';
import { drawsBy } from './drawsBy.ts';

export interface DrawPrice {
  cost: AwardEntry;
  /** The old one stands beside it, struck through. */
  lower?: AwardEntry;
  /** Says how many the player has. */
  isHeld?: boolean;
  colour?: number;
}

const SIZE = 22;

export interface DrawButton extends Skins.DrawButtonSkin {}

/** One draw or ten: the button with its price above it, and with what comes along. `isGold="true"` for the larger one. */
export class DrawButton extends Component {
  #price: DrawPrice | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DrawButtonSkin';
  }

  set isGold(value: boolean) {
    this.imgGround.source = value ? 'com_btn_yellow_png' : 'com_btn_blue_png';
  }

  set onTap(draw: () => unknown) {
    drawsBy(this.grpButton, draw, this, coinsFirst(() => this.#price?.lower ?? this.#price?.cost)).clickEffectOn = true;
  }

  showWords(label: string, along: TextFlow | string = ''): void {
    this.labMain.text = label;
    this.labMain.verticalCenter = along === '' ? -2 : -14;
    if (typeof along === 'string') this.labAlong.text = along;
    else this.labAlong.textFlow = along;
  }

  showPrice(price: DrawPrice): void {
    this.#price = price;
    this.#draw();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#draw();
  }

  #draw() {
    if (!this.#price) return;
    const { cost, lower, isHeld, colour } = this.#price;
    this.cost.updateData(cost, SIZE, colour, undefined, undefined, lower, isHeld);
  }
}

registerSkinClass('DrawButton', DrawButton);
