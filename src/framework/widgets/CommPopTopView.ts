import { registerSkinClass } from '../../engine/skins/theme.ts';
import { PopFrame } from './PopFrame.ts';

/** The head of a pop-up. */
export class CommPopTopView extends PopFrame {
  constructor() {
    super();
    this.skinName = 'skins.CommPopTopSkin';
  }

  open(title?: string) {
    this.setTitle(title);
  }

  /** Without a text, the last one is shown again. */
  setTitle(text?: string) {
    if (text) this.titleStr = text;
    this.labTitle.text = this.titleStr;
  }
}

registerSkinClass('CommPopTopView', CommPopTopView);
