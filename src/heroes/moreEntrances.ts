import { route } from '../core/route.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import type { MoreEntrance } from '../home/HomeMoreManager.ts';

export const commander = (): MoreEntrance => ({
  icon: 'yc_img_zhg_png', systemId: 67, isShow: true, clickCallBack: () => openView('HeroAvatarUpView'), getModel: () => user.commander,
});
export const mastery = (): MoreEntrance => ({
  icon: 'yc_img_zj_png', systemId: 57, isShow: true, clickCallBack: () => route(5501), getModel: () => user.mastery,
});
export const mercenarytransformation = (): MoreEntrance => ({
  icon: 'yc_img_gz_png', systemId: 99, isShow: true, clickCallBack: () => route(206), getModel: () => user.mercenaryTransformation,
});
