import type { Routes } from '../../core/Feature.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class AvatarModel extends Unbuilt {}

/** Opens the card of a player, who may live on another server. */
const avatarViewModel = { lookAvatar: (_id: number, _server?: number, _system?: number): unknown => tellUnbuilt() };

export const stores = {
  avatar: AvatarModel,
};
export const offers = {
  avatar: () => avatarViewModel,
};
export const views = {
  AvatarInfoPopView: notBuilt,
};
export const routes: Routes = {
  20022: 'AvatarInfoPopView',
};
