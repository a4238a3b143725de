import type { Routes } from '../../core/Feature.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class BraveTrialsModel extends Unbuilt {
  update(_seconds: number) {}
}
const braveTrialsModel = new BraveTrialsModel();

export const offers = {
  braveTrials: () => braveTrialsModel,
};
export const views = {
  BraveTrialsMainView: notBuilt,
};
export const routes: Routes = {
  5401: 'BraveTrialsMainView',
};
