import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { PopFrame } from './PopFrame.ts';

/** The frame of a pop-up with its ground. */
export class CommonPopView extends PopFrame {
  declare imgBg: UiImage;
  isShowBg = true;

  constructor() {
    super();
    this.skinName = 'skins.CommonPopSkin';
  }

  open(title?: string, isShowBg?: boolean) {
    if (isShowBg !== undefined) this.isShowBg = isShowBg;
    this.imgBg.visible = this.isShowBg;
    this.setTitle(title);
  }

  setTitle(text?: string) {
    if (!text) return;
    this.titleStr = text;
    this.labTitle.text = text;
  }
}

registerSkinClass('CommonPopView', CommonPopView);
