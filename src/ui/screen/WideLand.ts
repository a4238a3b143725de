import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

/** The ground of a map or a hall, which large screens don't end. `beside` names the same photo as "..._beside_jpg". */
export class WideLand extends Component {
  source = '';
  beside = '';

  constructor() {
    super();
    this.skinName = 'skins.WideLandSkin';
    this.touchEnabled = this.touchChildren = false;
  }
}

registerSkinClass('WideLand', WideLand);
