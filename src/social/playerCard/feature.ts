import type { Routes } from '../../core/Feature.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class AvatarModel extends Unbuilt {}

export const stores = {
  avatar: AvatarModel,
};
export const views = {
  AvatarInfoPopView: notBuilt,
};
export const routes: Routes = {
  20022: 'AvatarInfoPopView',
};
