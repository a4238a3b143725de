import { Component } from '../../engine/components/Component.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { FortCamp } from '../FortRecords.ts';
import { FortUtils } from '../FortUtils.ts';

const MARK = { width: 2, height: '100%', fillColor: 0x17100b, touchEnabled: false };
const FULL = 100;

export interface FortCampEnergy extends Skins.FortCampEnergySkin {}

/** Energy that a camp has left, parted into its points. */
export class FortCampEnergy extends Component {
  constructor() {
    super();
    this.skinName = 'skins.FortCampEnergySkin';
  }

  show(row: Tables['fort_campitemrewards'], camp?: FortCamp): void {
    const { barEnergy, grpLine, width } = this;
    const { energymax } = row;
    barEnergy.setProgressValue((FortUtils.getEnergy(row, camp) / energymax) * FULL, FULL);
    if (grpLine.numChildren === energymax - 1) return;
    grpLine.removeChildren();
    for (let point = 1; point < energymax; point++) {
      grpLine.addChild(Object.assign(new Rect(), MARK, { x: (point / energymax) * width - 4 }));
    }
  }
}

registerSkinClass('FortCampEnergy', FortCampEnergy);
