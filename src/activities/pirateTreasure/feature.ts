import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const pirateTreasureViewModel = { openPirateTreasureView: tellUnbuilt, judePopPirateTreasure() {} };
const PirateTreasureTab = { TREASURE: 1, PACK: 3 };

export const offers = {
  pirateTreasure: () => pirateTreasureViewModel,
};
export const routes: Routes = {
  6101: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.PACK),
  6102: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.TREASURE),
};
