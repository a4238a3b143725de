import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

/** The ground of a pop-up; screens give it the skin "skins.CommPopBgSkin". */
export class CommPopBgView extends Component {
  constructor() {
    super();
    this.skinName = 'skins.CommPopTopSkin';
  }
}

registerSkinClass('CommPopBgView', CommPopBgView);
