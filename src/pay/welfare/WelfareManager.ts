import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { isCloseVideo, versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { type Stores, user } from '../../core/user.ts';
import { closeView, openView, type ViewName } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import type { EnterConfig } from '../hub/HubView.ts';

const COIN_SUPPLY = 22;

/** What the welfare hub offers: a tab for each system, as far as the host and the edition allow it. */
export class WelfareManager {
  readonly #entries = new Map<number, EnterConfig>();

  static getInst(): WelfareManager {
    return singleton(WelfareManager);
  }

  constructor() {
    this.refreshFunction();
    EventMgr.inst.on(MainEvent.RECHARGE, this.refreshFunction, this);
  }

  /** The host has switched features on or off. */
  refreshFunction(): void {
    this.#entries.clear();
    const isFull = !versionDisable();
    const isOn = (feature: number) => platform.checkFuncON(feature);
    this.#add(COIN_SUPPLY, 858, 'hd_img_jbbj_png', 'CoinSupplyView', 'coinSupply');
    if (isOn(FunctionID.MONTH_SIGN)) this.#add(39, 860, 'hd_img_myqd_png', 'DailySignView', 'dailysign');
    if (isOn(FunctionID.DAILY_WELF)) this.#add(27, 370, 'hd_img_mrfl_png', 'DailyWelfareView', 'dailyWelfare');
    if (isOn(FunctionID.LUCKTY_LOTTERY)) this.#add(56, 7102, 'hd_img_xycj_png', 'LuckyDrawView', 'luckyDraw', isFull);
    if (!isFull) return;
    this.#add(53, 399, 'hd_img_fphl_png', 'FlopGiftView', 'flopgift');
    this.#add(58, 2854, 'hd_img_ftsh_png', 'MonopolyView', 'monopoly');
    this.#add(79, 2870, 'hd_img_ybnd_png', 'HeroGashaponView', 'heroGashapon');
    const [title, icon] = isCloseVideo() ? [7665, 'hd_img_mrcj_png'] as const : [7664, 'hd_img_spnj_png'] as const;
    this.#add(84, title, icon, 'VideoLotteryView', 'videolottery');
  }

  getOpenWelfareList(): EnterConfig[] {
    return [...this.#entries.values()].filter(({ openId, isShow }) => isShow && checkSystemOpenCondition(openId, false));
  }

  isShow(): boolean {
    return this.getOpenWelfareList().length > 0;
  }

  getReddot(id: number): boolean {
    return this.#entries.get(id)?.getModel().getReddot() ?? false;
  }

  getAllReds(): boolean {
    return [...this.#entries.keys()].some((id) => this.getReddot(id));
  }

  getEnterConfig(id: number): EnterConfig | undefined {
    return this.#entries.get(id);
  }

  openWelfare(): void {
    if (this.isShow()) {
      closeView('WelfarePanelView');
      void openView('WelfarePanelView');
    } else {
      // tells why
      checkSystemOpenCondition(COIN_SUPPLY);
    }
  }

  openWelfareView(id: number): void {
    if (!checkSystemOpenCondition(id)) return;
    closeView('WelfarePanelView');
    EventMgr.inst.event(GameEvent.WELFARE_OPEN_CALLBACK, { id });
    void openView('WelfarePanelView', id);
  }

  #add(openId: number, title: number, icon: string, enterView: string, store: keyof Stores, isShow = true) {
    const getModel = () => user[store] as unknown as { getReddot(): boolean };
    this.#entries.set(openId, { openId, title: i18n(title), icon, enterView: enterView as ViewName, getModel, isShow });
  }
}
