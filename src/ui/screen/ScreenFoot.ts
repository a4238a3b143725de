import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { toneOf } from './tone.ts';

export interface ScreenFoot extends Skins.ScreenFootSkin {}

/** The foot of a page: an icon, words and a value on the left, and a button if one is wanted. */
export class ScreenFoot extends Component {
  icon = '';
  words = '';
  value = '';

  constructor() {
    super();
    this.skinName = 'skins.ScreenFootSkin';
  }

  showButton(label: string, onclick: () => unknown): void {
    Object.assign(this.btn, { visible: true, onclick });
    this.btn.showLabel(label);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.rectGround.fillColor = toneOf(this).floor;
  }
}

registerSkinClass('ScreenFoot', ScreenFoot);
