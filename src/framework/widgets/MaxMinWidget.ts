import { greyFilter } from '../../boot/colourFilters.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { CHANGE, FOCUS_OUT } from '../../engine/events.ts';
import type { TextInput } from '../../engine/text/TextInput.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { BaseWidget } from '../views/BaseWidget.ts';
import { Click } from '../behaviors/Click.ts';

/** Picks a quantity: by buttons, or typed. */
export class MaxMinWidget extends BaseWidget {
  declare btnMax: DisplayObject;
  declare btnMin: DisplayObject;
  declare btnMinus: DisplayObject;
  declare btnPlus: DisplayObject;
  declare input: TextInput;

  min = 1;
  numInput = 0;
  onChange: ((value: number) => void) | undefined = undefined;
  #max = 999;

  get max() {
    return this.#max;
  }

  set max(value: number) {
    this.#max = value;
    this.#showEnds();
  }

  getInput() {
    return this.numInput;
  }

  setTouchEnabled(flag: boolean) {
    this.input.touchEnabled = flag;
  }

  changeNum(value: number) {
    this.numInput = this.checkLegal(value);
    this.input.text = String(this.numInput);
    this.#showEnds();
    this.onChange?.(this.numInput);
  }

  /** Where nothing is left to pick, the maximum wins over the minimum. */
  checkLegal(value: number) {
    return Math.min(Math.max(value, this.min), this.max);
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const buttons: [DisplayObject, () => number][] = [
      [this.btnMax, () => this.max],
      [this.btnMin, () => this.min],
      [this.btnMinus, () => this.numInput - 1],
      [this.btnPlus, () => this.numInput + 1],
    ];
    for (const [button, value] of buttons) {
      button.taps = 'shot';
      button.addComponent(Click).trigger = () => this.changeNum(value());
    }
    Object.assign(this.input, { allowed: '0-9', prompt: '1', touchEnabled: true });
    this.changeNum(0);
  }

  protected override enteredStage() {
    super.enteredStage();
    this.input.on(CHANGE, this.#onInput, this);
    this.input.on(FOCUS_OUT, this.#onInput, this);
  }

  protected override leftStage() {
    super.leftStage();
    this.input.remove(CHANGE, this.#onInput, this);
    this.input.remove(FOCUS_OUT, this.#onInput, this);
  }

  /** What leads no further is grey. */
  #showEnds() {
    const { btnMin, btnMinus, btnPlus, btnMax, numInput } = this;
    if (!btnMax) return;
    for (const button of [btnMin, btnMinus]) button.filters = numInput <= this.min ? [greyFilter] : undefined;
    for (const button of [btnPlus, btnMax]) button.filters = numInput >= this.max ? [greyFilter] : undefined;
  }

  #onInput() {
    const value = Number(this.input.text);
    if (!Number.isNaN(value)) this.changeNum(value);
  }
}

registerSkinClass('MaxMinWidget', MaxMinWidget);
