import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';

export interface EmptyHint extends Skins.EmptyHintSkin {}

/** Stands where a list would be: says how to fill it, and leads there if something does, by its words as by its button. */
export class EmptyHint extends Component {
  /** A picture of what is missing, above the words. */
  thing = '';
  readonly #words: Click;

  constructor() {
    super();
    this.skinName = 'skins.EmptyHintSkin';
    this.visible = false;
    this.#words = this.labText.addComponent(Click);
  }

  show(text: string, label = '', onclick: () => unknown = () => {}): void {
    this.visible = true;
    this.imgLight.visible = this.thing !== '';
    this.labText.text = text;
    Object.assign(this.btn, { label, onclick, visible: label !== '' });
    this.labText.touchEnabled = label !== '';
    this.#words.trigger = onclick;
  }

  hide(): void {
    this.visible = false;
  }
}

registerSkinClass('EmptyHint', EmptyHint);
