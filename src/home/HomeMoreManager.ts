import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { OpenConfig } from '../core/gates/OpenConfig.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { singleton } from '../framework/singleton.ts';

/** One way to make the army stronger, behind the "more" button. */
export interface MoreEntrance {
  icon: string;
  systemId: number;
  isShow: boolean;
  clickCallBack(): unknown;
  getModel(): { getReddot(): boolean };
}

type Entry = [systemId: number, icon: string, open: () => unknown, getModel: MoreEntrance['getModel']];

const ENTRANCES: readonly Entry[] = [
  [67, 'yc_img_zhg_png', () => openView('HeroAvatarUpView'), () => user.commander],
  [7, 'yc_img_jb_png', () => services.arms.jumpToView(), () => user.arms],
  [9, 'yc_img_jj_png', () => services.mecha.jumpToView(), () => user.mecha],
  [18, 'yc_img_zh_png', () => route(901), () => user.deploy],
  [57, 'yc_img_zj_png', () => route(5501), () => user.mastery],
  [65, 'yc_img_wz_png', () => route(5601), () => user.heroArms],
  [92, 'yc_img_mz_png', () => route(5603), () => user.heroModule],
  [99, 'yc_img_gz_png', () => route(206), () => user.mercenaryTransformation],
];

/** Everything behind the bottom bar's "more" button. */
export class HomeMoreManager {
  readonly enterance = new Map<number, MoreEntrance>(
    ENTRANCES.map(([systemId, icon, clickCallBack, getModel]) =>
      [systemId, { systemId, icon, isShow: true, clickCallBack, getModel }]),
  );

  static getInst(): HomeMoreManager {
    return singleton(HomeMoreManager);
  }

  /** What the player can see by now, in the order in which it opens. */
  getOpenMoreList(): MoreEntrance[] {
    return [...this.enterance.values()]
      .filter(({ systemId, isShow }) => isShow && checkSystemOpenCondition(systemId, false, true))
      .toSorted((a, b) => {
        const [first, second] = [a, b].map(({ systemId }) => OpenConfig.getOpenConfig(systemId)!);
        return first.papersee - second.papersee || first.paper - second.paper || first.id - second.id;
      });
  }

  getReddot(systemId: number): boolean {
    return this.enterance.get(systemId)?.getModel().getReddot() ?? false;
  }

  get isShowCultivateRed(): boolean {
    return this.getOpenMoreList().some(({ systemId }) => this.getReddot(systemId));
  }
}
