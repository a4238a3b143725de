import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { closeView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import type { EnterConfig } from '../hub/HubView.ts';

export const SUPER_VIP = 100;
const TITLE = 3808;

/** Opens the page of the personal service: the game's own, or that of the host around it. */
export class SuperVipManager {
  readonly #page: EnterConfig = {
    openId: SUPER_VIP, title: i18n(TITLE), icon: 'hd_img_svip_png', enterView: 'SuperVipView', getModel: () => user.superVip, isShow: true,
  };

  static getInst(): SuperVipManager {
    return singleton(SuperVipManager);
  }

  /** The host may switch it on at any time. */
  get #entries(): readonly EnterConfig[] {
    return platform.checkFuncON(FunctionID.SVIP) ? [this.#page] : [];
  }

  getOpenSuperVipList(): EnterConfig[] {
    return this.#entries.filter(({ openId }) => checkSystemOpenCondition(openId, false) && user.superVip.ost === 1);
  }

  isShow(): boolean {
    return this.getOpenSuperVipList().length > 0;
  }

  getReddot(id: number): boolean {
    return this.getEnterConfig(id)?.getModel().getReddot() ?? false;
  }

  getAllReds(): boolean {
    return this.#entries.some(({ openId }) => this.getReddot(openId));
  }

  getEnterConfig(id: number): EnterConfig | undefined {
    return this.#entries.find(({ openId }) => openId === id);
  }

  openView(id: number): void {
    if (!checkSystemOpenCondition(id)) return;
    closeView('SuperVipMainView');
    EventMgr.inst.event(GameEvent.WELFARE_OPEN_CALLBACK, { id });
    if (platform.checkFuncON(FunctionID.SVIP_CHNNEL)) EventMgr.inst.event(MainEvent.OQE_SVIP);
    else if (this.isShow()) void openView('SuperVipMainView', id);
  }
}
