import { observable } from 'mobx';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { EnterConfig, Hub } from '../hub/HubView.ts';
import { SUPER_VIP } from './SuperVipManager.ts';

const PAGE = 20028;
/** When the page opens by itself. */
const Opens = { afterLogin: 2, afterPayment: 3, afterBoth: 4 } as const;

export class SuperVipViewModel extends ViewModel implements Hub {
  @observable accessor section: number | undefined;
  /** It has opened by itself: once each, as long as the game runs. */
  isLoginFirst = false;
  isChargeFirst = false;

  static getInst(): SuperVipViewModel {
    return singleton(SuperVipViewModel);
  }

  override init(): void {
    this.changeSection();
  }

  /** Whether the main screen shows the entrance; the host may switch it on at any time. */
  get isShow(): boolean {
    return platform.checkFuncON(FunctionID.SVIP) && user.superVip.ost === 1;
  }

  changeSection(id?: number): void {
    this.section = id;
  }

  entries(): EnterConfig[] {
    return services.superVip.getOpenSuperVipList();
  }

  openView = (): boolean => checkSystemOpenCondition(SUPER_VIP);

  showViewPop(): void {
    const { ost, sv, dl, recordDrn } = user.superVip;
    if (ost === 0 || !platform.checkFuncON(FunctionID.SVIP)) return;
    const when = sv?.pt;
    const isLogin = dl === 0 && (when === Opens.afterLogin || when === Opens.afterBoth);
    const isPayment = recordDrn === 1 && (when === Opens.afterPayment || when === Opens.afterBoth);
    if (isLogin && !this.isLoginFirst) {
      this.isLoginFirst = true;
      inTurn('offer', () => route(PAGE), 'SuperVipMainView');
    }
    if (isPayment && !this.isChargeFirst) {
      this.isChargeFirst = true;
      // it shows what the payment has unlocked: also to who came from there
      inTurn('offer', () => route(PAGE));
    }
  }
}
