import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import type { EntranceRow } from '../../activities/framework/ActivityConfig.ts';
import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { isUnderFinger } from '../../engine/display/hits.ts';
import { handOn } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { host } from '../../engine/host.ts';
import { ActivityIconLayout, type ExtraRule } from '../ActivityIconLayout.ts';
import { EdgeColumns } from '../EdgeColumns.ts';

const { AUTHOR, ADD, ADDTABLE, FOLLOW, INVITE } = WeChatTaskType;
const Route = { repayShop: 3501, superVip: 20028 } as const;

/** What the host rewards, each with its place. */
const TASKS = [
  { name: 'wx_auth', order: 100_000, task: AUTHOR, place: 4101 },
  { name: 'wx_add', order: 100_001, task: ADD, place: 4102 },
  { name: 'wx_addtable', order: 100_002, task: ADDTABLE, place: 4103 },
  { name: 'wx_follow', order: 100_003, task: FOLLOW, place: 4104 },
  { name: 'wx_invite', order: 100_004, task: INVITE, place: 4105 },
];

const COLUMNS = 6;
/** Between the entrances of a tray: each half belongs to its neighbour. */
const TRAY_GAP = 30;
const REACH = TRAY_GAP / 2;

/** The entrances over the base. */
export class HomeIconLayout extends ActivityIconLayout {
  /** Phones show them in rows, each day in the same ones, and the base behind them is dark. */
  readonly isTray = host.isMobile;

  override init(): void {
    super.init();
    if (this.isTray) Object.assign(this.display, { top: 0, bottom: 0, layout: new EdgeColumns({ columns: COLUMNS, gapH: TRAY_GAP, gapV: TRAY_GAP }) });
  }

  /** A tap beside an entrance is meant for it; one beside all of them folds them. */
  tapBeside(event: FingerEvent): void {
    const near = this.display.children.find((entrance) => isUnderFinger(entrance, event, REACH));
    if (near) handOn(near);
    else this.fold();
  }

  protected override rules(): ExtraRule[] {
    return [
      {
        name: 'welfare', icon: 'hd_img_fl_png', order: 1001, openCheck: () => services.welfare.isShow(),
        isRed: () => services.welfare.getAllReds(), tap: () => services.welfare.openWelfare(),
      },
      ...TASKS.map(({ name, order, task, place }) => ({
        name, order, tap: () => route(place),
        get icon() {
          return services.sharing.getIcon(task);
        },
        openCheck: () => services.sharing.isShow(task), isRed: () => services.sharing.getRed(task),
      })),
      {
        name: 'repayShop', icon: 'hd_img_hksc_png', order: 100_005, openCheck: () => services.repayShop.isShow,
        isRed: () => services.repayShop.repayShopAllReds, isGift: () => services.repayShop.isGift, tap: () => route(Route.repayShop),
      },
      {
        name: 'superVip', icon: 'zjm_img_svip_png', order: 100_006, openCheck: () => services.superVipView.isShow,
        tap: () => route(Route.superVip),
      },
    ];
  }

  /** The gift for sharing belongs to the hosts on which the game is shared. */
  protected override accepts({ activity }: EntranceRow): boolean {
    return Number(activity) !== services.shareGift.activityId || platform.checkFuncON(FunctionID.SHIELD_SHARE);
  }
}
