import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { LegionFlagImages } from '../LegionUtils.ts';

export interface LegionFlag extends Skins.LegionFlagSkin {}

/** The flag of a legion: cloth, badge and sign one above the other. Skins place it; its scale says how large. */
export class LegionFlag extends Component {
  constructor() {
    super();
    this.skinName = 'skins.LegionFlagSkin';
  }

  updateData({ flag, icon, badge }: Partial<LegionFlagImages> = {}): void {
    this.imgFlag.source = flag;
    this.imgIcon.source = icon;
    this.imgBadge.source = badge;
  }
}

registerSkinClass('LegionFlag', LegionFlag);
