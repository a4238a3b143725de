import { beginDraw, endDraw, isDrawing } from '../../core/attention.ts';
import { shade } from '../../engine/display/shade.ts';
import { offFrame, onFrame } from '../../engine/loop.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { Click } from '../../framework/behaviors/Click.ts';

export interface DrawPrice {
  cost: AwardEntry;
  /** The old one stands beside it, struck through. */
  lower?: AwardEntry;
  /** Says how many the player has. */
  isHeld?: boolean;
  colour?: number;
}

const SIZE = 22;
/** So much darker all of them are during a draw. */
const SHADE = 0.4;

export interface DrawButton extends Skins.DrawButtonSkin {}

/** One draw or ten: the button with its price above it, and with what comes along. During a draw, until it has been played, there is no other. `isGold="true"` for the larger one. */
export class DrawButton extends Component {
  #price: DrawPrice | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DrawButtonSkin';
  }

  set isGold(value: boolean) {
    this.imgGround.source = value ? 'com_btn_yellow_png' : 'com_btn_blue_png';
  }

  set onTap(trigger: () => unknown) {
    const click = this.grpButton.addComponent(Click);
    click.clickEffectOn = true;
    click.onClickBefore = () => !isDrawing();
    click.trigger = () => this.#tap(trigger);
  }

  async #tap(trigger: () => unknown) {
    beginDraw(this);
    try {
      await trigger();
    } finally {
      endDraw(this);
    }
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
    onFrame(this.#showReady, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    offFrame(this.#showReady, this);
  }

  #showReady() {
    shade(this, isDrawing() ? SHADE : 0);
  }

  #draw() {
    if (!this.#price) return;
    const { cost, lower, isHeld, colour } = this.#price;
    this.cost.updateData(cost, SIZE, colour, undefined, undefined, lower, isHeld);
  }
}

registerSkinClass('DrawButton', DrawButton);
