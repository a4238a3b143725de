import type { Routes } from '../../core/Feature.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class CommanderModel extends Unbuilt {}

/** Pictures of cosmetic items. */
const appearanceViewModel = {
  appearanceRed: false,
  getTitleIconRed: false,
  /** The player owns a title, or can activate it at once. */
  getAppearanceTitleHas: (_id: number) => false,
  getTitlePictureById: (_id: number) => '',
  getBubblePictureById: (_id: number) => '',
};

const avatarConfig = {
  getLvPlusMap: (_level: number): KeyValue[] => [],
  getDegreePlusMap: (_degree: number): KeyValue[] => [],
  getWeaponPictureById: (_id: number) => '',
  getAvatarAppVoByType: (_kind: number, id: number): { skillid?: number | string } | undefined => ({ skillid: id }),
};

export const stores = {
  commander: CommanderModel,
};
export const offers = {
  appearance: () => appearanceViewModel,
  avatarConfig: () => avatarConfig,
};
export const views = {
  AppearanceView: notBuilt,
  HeroAvatarUpView: notBuilt,
};
export const routes: Routes = {
  251: 'HeroAvatarUpView',
  20023: ['AppearanceView', 66],
};
