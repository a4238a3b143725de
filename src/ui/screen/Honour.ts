import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

const GROUND = { common: 'kit_img_honour_png', unique: 'kit_img_honour_unique_png' };

export interface Honour extends Skins.HonourSkin {}

/** The title that a player wears: red if only one has it. */
export class Honour extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HonourSkin';
    this.show();
  }

  show(text = '', isUnique = false): void {
    this.visible = this.inLayout = text !== '';
    this.labText.text = text;
    this.imgGround.source = isUnique ? GROUND.unique : GROUND.common;
  }
}

registerSkinClass('Honour', Honour);
