import type { Entrances, Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { AppearanceViewModel } from './AppearanceViewModel.ts';
import { AvatarConfig } from './AvatarConfig.ts';

/** The commander's entrance behind the "more" button asks it for its red dot. */
class CommanderModel {
  getReddot(): boolean {
    return services.hero.commanderRed;
  }
}

export const stores = { commander: CommanderModel };
export const offers = {
  appearance: () => AppearanceViewModel.getInstance(),
  avatarConfig: () => AvatarConfig,
};
export const readTables = { appearances: () => AvatarConfig.init() };
export const views = {
  ApceAttrShowView: () => import('./ApceAttrShowView.ts'),
  AppearanceView: () => import('./AppearanceView.ts'),
  HeroAvatarUpView: () => import('./HeroAvatarUpView.ts'),
};
export const routes: Routes = {
  251: 'HeroAvatarUpView',
  20023: ['AppearanceView', 66],
};
export const entrances: Entrances = {
  67: { icon: 'yc_img_zhg_png', clickCallBack: () => openView('HeroAvatarUpView'), getModel: () => user.commander },
};
