import type { Routes } from '../../core/Feature.ts';
import { JigsawSlot } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { tellUnbuilt } from '../../ui/Unbuilt.ts';

const jigsawViewModel = { openView: tellUnbuilt };

export const offers = {
  jigsaw: () => jigsawViewModel,
};
export const routes: Routes = {
  6201: () => services.jigsaw.openView(JigsawSlot.JIGSAW4),
};
