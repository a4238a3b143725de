import type { EntranceRow } from '../../activities/framework/ActivityConfig.ts';
import { MainData } from '../../boot/MainData.ts';
import { PlatformAdapter } from '../../boot/PlatformAdapter.ts';
import { isInWishedWindow } from '../../core/attention.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { App } from '../../framework/App.ts';
import { ActivityIconLayout, type ExtraRule } from '../../home/ActivityIconLayout.ts';

const CAPSULES = 79;
const LOOK_MS = 100;
/** Whatever an entrance opens is there after so long, or the player has turned to something else. */
const OPENS_MS = 5000;
const Route = { capsules: 4304, back: 6601 } as const;

/** The entrances beside the idle battle. */
export class ActivityBattleIconLayout extends ActivityIconLayout {
  /** Who comes back from an event sees the fight: the list folds below the window that an entrance has opened. */
  override init(): void {
    super.init();
    this.display.on(TOUCH_TAP, ({ target }: FingerEvent) => {
      if (this.isSwitch(target as DisplayObject)) App.TimerMgr.remove(this.#foldBelow, this);
      else App.TimerMgr.doTimer(LOOK_MS, OPENS_MS / LOOK_MS, this.#foldBelow, this);
    });
  }

  #foldBelow() {
    if (!isInWishedWindow()) return;
    App.TimerMgr.remove(this.#foldBelow, this);
    if (this.isUnfolded) this.fold();
  }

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
