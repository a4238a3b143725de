import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

export interface EmptyHint extends Skins.EmptyHintSkin {}

/** Stands where a list would be: says how to fill it, and leads there if something does. */
export class EmptyHint extends Component {
  /** A picture of what is missing, above the words. */
  thing = '';

  constructor() {
    super();
    this.skinName = 'skins.EmptyHintSkin';
    this.visible = false;
  }

  show(text: string, label = '', onclick: () => unknown = () => {}): void {
    this.visible = true;
    this.labText.text = text;
    Object.assign(this.btn, { label, onclick, visible: label !== '' });
  }

  hide(): void {
    this.visible = false;
  }
}

registerSkinClass('EmptyHint', EmptyHint);
