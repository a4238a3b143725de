import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Button } from '../../framework/widgets/Button.ts';

const ICON_WIDTH = 30;

/** A button that shows what a tap costs: an icon before its label. */
export class CostButton extends Button {
  declare imgCost: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.CostButtonSkin';
  }

  /** An empty key leaves no room for the icon. */
  setCostImg(key: string): void {
    Object.assign(this.imgCost, { source: key, width: key ? ICON_WIDTH : 0, inLayout: key !== '' });
  }

  setLabColor(colour: number | string): void {
    this.labelDisplay!.textColor = colour;
  }

  setLabSize(size: number): void {
    this.size = this.labelDisplay!.size = size;
  }
}

registerSkinClass('CostButton', CostButton);
