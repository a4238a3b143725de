import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { MoreEntrance } from '../home/HomeMoreManager.ts';

export const arms = (): MoreEntrance => ({
  icon: 'yc_img_jb_png', systemId: 7, isShow: true, clickCallBack: () => services.arms.jumpToView(), getModel: () => user.arms,
});
export const mecha = (): MoreEntrance => ({
  icon: 'yc_img_jj_png', systemId: 9, isShow: true, clickCallBack: () => services.mecha.jumpToView(), getModel: () => user.mecha,
});
export const deploy = (): MoreEntrance => ({
  icon: 'yc_img_zh_png', systemId: 18, isShow: true, clickCallBack: () => route(901), getModel: () => user.deploy,
});
export const heroarms = (): MoreEntrance => ({
  icon: 'yc_img_wz_png', systemId: 65, isShow: true, clickCallBack: () => route(5601), getModel: () => user.heroArms,
});
export const heromodule = (): MoreEntrance => ({
  icon: 'yc_img_mz_png', systemId: 92, isShow: true, clickCallBack: () => route(5603), getModel: () => user.heroModule,
});
