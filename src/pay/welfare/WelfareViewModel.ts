import { observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { EnterConfig, Hub } from '../hub/HubView.ts';

const LUCKY_DRAW = 56;
const NOT_RUNNING = 643;

/** Which page of the welfare hub shows. */
export class WelfareViewModel implements Hub {
  @observable accessor section: number | undefined;

  static getInst(): WelfareViewModel {
    return singleton(WelfareViewModel);
  }

  changeSection(id?: number): void {
    this.section = id;
  }

  entries(): EnterConfig[] {
    return services.welfare.getOpenWelfareList();
  }

  /** The lucky draw runs at times only. */
  openView(id: number): boolean {
    if (id !== LUCKY_DRAW) return true;
    if (services.luckyDraw.isOpen) return checkSystemOpenCondition(LUCKY_DRAW);
    ToastUtils.show(NOT_RUNNING);
    return false;
  }
}
