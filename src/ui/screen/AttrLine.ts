import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { getAttrName, getAttrValue, shownAttr } from '../../core/values/getAttrStr.ts';

export interface AttrLine extends Skins.AttrLineSkin {}

/** An attribute, its value, and what the next step adds. */
export class AttrLine extends Component {
  constructor() {
    super();
    this.skinName = 'skins.AttrLineSkin';
  }

  showAttr(id: number, value: number, gain = 0): void {
    const shown = shownAttr(id);
    this.labName.text = getAttrName(shown);
    this.labValue.text = getAttrValue(shown, value);
    this.labGain.text = gain ? `+${getAttrValue(shown, gain)}` : '';
  }
}

registerSkinClass('AttrLine', AttrLine);
