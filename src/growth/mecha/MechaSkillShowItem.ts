import { i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { MechaConfig } from './MechaConfig.ts';

const Text = { level: 27, empty: 3150 } as const;
const NORMAL = 0xe4e4e4;
const SIZE = 18;
const EMPTY = { frame: 'jnlw_img_szk_png', quality: 4 };
const UNKNOWN = 'yxzj_img_wh_png';

export interface MechaSkillShowItem extends Skins.MechaSkillShowItemSkin {}

/** The badge of a talent, or of a slot for one. */
export class MechaSkillShowItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.MechaSkillShowItemSkin';
  }

  setData(
    name: string, icon: string, frame: string, level = '', colour: number | string = NORMAL, isNamed = false, size = SIZE, slot = 0,
  ): void {
    Object.assign(this.nameTxt, { text: isNamed ? name : '', textColor: colour, size });
    this.imgIcon.source = icon;
    this.imgFrame.source = frame;
    this.lvTxt.text = level;
    Object.assign(this.bitTxt, { text: slot, visible: slot !== 0 });
  }

  /** A talent; the stars of the mecha that has it are its level. */
  showTalent(id: number, stars?: number, isNamed = false, size = SIZE): void {
    const { name, icon, quality } = MechaConfig.getMechaTalentVo(id)!;
    const level = stars === undefined ? '' : i18n(Text.level, stars);
    this.setData(name, icon, ItemUtils.getDeployFrameByQuality(quality), level, ColorUtils.getHexColorByQuality(quality), isNamed, size);
  }

  /** An empty slot, counted from 1. */
  showSlot(slot: number, size = SIZE): void {
    this.setData(i18n(Text.empty), '', EMPTY.frame, '', ColorUtils.getHexColorByQuality(EMPTY.quality), true, size, slot);
  }

  showUnknown(): void {
    this.setData('', '', UNKNOWN);
  }
}
