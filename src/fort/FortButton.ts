import { registerSkinClass } from '../engine/skins/theme.ts';
import type { Label } from '../engine/text/Label.ts';
import { Button } from '../framework/widgets/Button.ts';

/** A button that says what it does, and above that what it brings. */
export class FortButton extends Button {
  declare labTop: Label;
  declare labDown: Label;
  declare labCenter: Label;

  constructor() {
    super();
    this.skinName = 'skins.FortButtonSkin';
  }

  /** Without anything to say above it, the words stand in the middle. */
  show(words: string, above = ''): void {
    this.labDown.text = this.labCenter.text = words;
    this.labTop.text = above;
    this.labTop.visible = this.labDown.visible = above !== '';
    this.labCenter.visible = above === '';
  }
}

registerSkinClass('FortButton', FortButton);
