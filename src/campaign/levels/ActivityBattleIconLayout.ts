import type { EntranceRow } from '../../activities/framework/ActivityConfig.ts';
import { MainData } from '../../boot/MainData.ts';
import { PlatformAdapter } from '../../boot/PlatformAdapter.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { ActivityIconLayout, type ExtraRule } from '../../home/ActivityIconLayout.ts';

const CAPSULES = 79;
const Route = { capsules: 4304, back: 6601 } as const;

/** The entrances beside the idle battle. */
export class ActivityBattleIconLayout extends ActivityIconLayout {
  protected override rules(): ExtraRule[] {
    return [
      {
        name: 'herogashapon', icon: 'zjm_btn_ybnd_png', order: 100_000,
        openCheck: () => checkSystemOpenCondition(CAPSULES, false) && !versionDisable(),
        isRed: () => services.heroGashapon.isShowGashaponRed,
        tap: () => route(Route.capsules),
      },
      {
        name: 'onlineGift', icon: 'jjc_img_zxlb_png', order: 100_001,
        openCheck: () => services.onlineGift.isShow, isRed: () => services.onlineGift.red,
        tap: () => openView('OnlineGiftView'),
      },
      {
        name: 'back', icon: 'zjm_btn_lbhg_png', order: 100_002,
        openCheck: () => services.back.isOpenBackAct, isRed: () => services.back.isShowBackRed,
        tap: () => route(Route.back),
      },
    ];
  }

  /** The gift for sharing belongs to the hosts on which the game is shared. */
  protected override accepts({ fight, activity }: EntranceRow): boolean {
    const { platform } = MainData.gameCfg;
    const canShare = platform === PlatformAdapter.wx || platform === PlatformAdapter.debug;
    return fight === 1 && (Number(activity) !== services.shareGift.activityId || canShare);
  }
}
