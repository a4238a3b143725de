import { Component } from '../../engine/components/Component.ts';

const NORMAL = 0xe4e4e4;
const SIZE = 18;

export interface MechaSkillShowItem extends Skins.MechaSkillShowItemSkin {}

/** The badge of a talent, or of a slot for one. */
export class MechaSkillShowItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.MechaSkillShowItemSkin';
  }

  setData(
    name: string, icon: string, frame: string, level = '', colour = NORMAL, isNamed = false, size = SIZE, slot = 0,
  ): void {
    Object.assign(this.nameTxt, { text: isNamed ? name : '', textColor: colour, size });
    this.imgIcon.source = icon;
    this.imgFrame.source = frame;
    this.lvTxt.text = level;
    Object.assign(this.bitTxt, { text: slot, visible: slot !== 0 });
  }
}
