import { Component } from '../../engine/components/Component.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { FortCamp } from '../FortRecords.ts';

const MARK = { width: 2, height: '100%', fillColor: 0x17100b, touchEnabled: false };
const FULL = 100;

export interface FortCampEnergy extends Skins.FortCampEnergySkin {}

/** Energy that a camp has left, parted into its points. */
export class FortCampEnergy extends Component {
  constructor() {
    super();
    this.skinName = 'skins.FortCampEnergySkin';
  }

  show({ energymax }: Tables['fort_campitemrewards'], camp: FortCamp = {}): void {
    const { barEnergy, grpLine, width } = this;
    barEnergy.setProgressValue((energyOf({ energymax }, camp) / energymax) * FULL, FULL);
    if (grpLine.numChildren === energymax - 1) return;
    grpLine.removeChildren();
    for (let point = 1; point < energymax; point++) {
      grpLine.addChild(Object.assign(new Rect(), MARK, { x: (point / energymax) * width - 4 }));
    }
  }
}

export const energyOf = ({ energymax }: Pick<Tables['fort_campitemrewards'], 'energymax'>, { e = 0 }: FortCamp = {}): number => energymax - e;
/** Percent of what a training brings, the more the more energy is left. */
export const incomeOf = (row: Tables['fort_campitemrewards'], camp?: FortCamp): number => 100 + energyOf(row, camp) * row.trainincome;

registerSkinClass('FortCampEnergy', FortCampEnergy);
