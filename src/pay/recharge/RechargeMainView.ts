import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showWhole } from '../../framework/views/wholeViews.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RechargeConfig } from './RechargeConfig.ts';
import { RechargeConst } from './RechargeConst.ts';
import { RechargeTabType } from './RechargeDefine.ts';
import './VipBar.ts';

const Text = { recharge: 341 } as const;
const GROUND = { coins: 'vip_bg_lbbdt_png', plain: 'vip_bg_vipdt_png' };
const WIDTH = 688;
const GAP = 6;
const TAB_HEIGHT = 64;
const DOT = 2;

export interface RechargeMainView extends Skins.RechargeMainViewSkin {}

/** Where money becomes diamonds, cards and gift coins. Each tab is a view of its own that lies over this one. */
@UIDef('skins.RechargeMainViewSkin', Layer.UI_Main_Top)
export class RechargeMainView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  /** The tab's view would stay where it is. */
  override popsUp(): boolean {
    return false;
  }

  override pageOver(): BaseUiView | undefined {
    return services.recharge.page;
  }

  override wayBack() {
    const { recharge } = services;
    const { curIndex } = recharge;
    return () => recharge.jumpToView(curIndex);
  }

  override open(): void {
    super.open();
    this.panel.growKeeper(this.height);
    const { recharge } = services;
    const tabs = recharge.btnTabDatas;
    const place = tabs.findIndex(({ id }) => id === recharge.targetTab);
    const wanted = place < 0 ? recharge.curIndex : place;
    const width = Math.floor((WIDTH - GAP * (tabs.length - 1)) / tabs.length);
    this.tabView.setGap(GAP);
    this.tabView.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { width, height: TAB_HEIGHT } })));
    this.tabView.updateSelectTab(wanted);
    // complete from the first frame on: observers follow one by one
    this.updateVipPrice();
    // the tab's view would be there before the shop behind it
    showWhole(this, undefined, () => void App.TimerMgr.nextFrame().then(() => !this.isClosed && this.selectView(wanted)));
  }

  override close(): void {
    const { recharge } = services;
    this.tabView.dispose();
    recharge.dealChangeView(recharge.curIndex, false);
    recharge.clearData();
    super.close();
  }

  selectView(index: number): void {
    this.tabView.onButtonClick(index);
    this.changeView();
  }

  protected override init(): void {
    this.btnRechar.label = i18n(Text.recharge);
    this.btnRechar.addComponent(Click).trigger = () => services.recharge.jumpToView(RechargeTabType.GOLDVIVEW);
  }

  @observer protected changeView(): void {
    const tab = this.tabView.dataList[this.tabView.currentIndex]?.id;
    if (tab === undefined || this.isOpening) return;
    services.recharge.changeView(tab);
    this.imgCard.source = RechargeConst.recharSubBg[tab];
    this.grpCard.visible = this.imgCard.source !== '';
    this.btnRechar.visible = tab !== RechargeTabType.GOLDVIVEW;
    this.chargeBgImg.source = tab === RechargeTabType.GIFTCION ? GROUND.coins : GROUND.plain;
  }

  @observer protected updateTabBtnRed(): void {
    void this.tabView.dataList;
    for (const { id, redFlag } of services.recharge.rechareTabReds) this.tabView.updateReddotTab(id, redFlag, DOT, DOT);
  }

  @observer protected updateVipPrice(): void {
    const { vipLevel } = user.userVip;
    const limit = RechargeConfig.getRechargeLimit(vipLevel)?.rechargelimit ?? 0;
    this.vipBar.showLevel(vipLevel + 1, limit - user.server.recharge);
  }
}
