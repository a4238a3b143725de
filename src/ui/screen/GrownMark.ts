import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

/** Says that something has grown as far as it can. */
export class GrownMark extends Component {
  words = '';

  constructor() {
    super();
    this.skinName = 'skins.GrownMarkSkin';
    Object.assign(this, { touchEnabled: false, touchChildren: false });
  }
}

registerSkinClass('GrownMark', GrownMark);
