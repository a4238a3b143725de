import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { RechargeTempVo } from './RechargeModel.ts';

const Text = { vip: 326, diamonds: 327, more: 328 } as const;
const BONUS = { again: 'vip_fonts_sbfl_png', first: 'vip_fonts_scsb_png', none: 'vip_fonts_yjsb_png' };

export interface RechargeView extends Skins.RechargeViewSkin {}

/** Diamonds for money. */
@UIDef('skins.RechargeViewSkin', Layer.UI_Main_Top)
export class RechargeView extends UIView {
  #list!: ListBind<RechargeItem>;

  protected override init(): void {
    this.vipBtn.label = i18n(Text.vip);
    this.vipBtn.addComponent(Click).trigger = () => openView('VipPrivilegeView');
    this.vipBtn.addComponent(Reddot).listener = () => services.vip.hasVipRed;
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: RechargeItem, layout: new TileLayout({ columns: 2, gapH: 12, gapV: 12 }),
    });
  }

  @observer protected updateList(): void {
    this.#list.setListData(services.recharge.getRechargeData() ?? []);
  }
}

interface RechargeItem extends Skins.RechargeItemSkin {}

class RechargeItem extends ListRow<RechargeTempVo> {
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.RechargeItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addComponent(Click).trigger = () => services.recharge.rechargeReqId(this.data.pid, this.data.p);
  }

  protected override dataChanged(): void {
    this.#stop?.();
    this.#stop = follow(() => this.#draw());
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }

  #draw() {
    const { pid, g, fc, oc, drc, p, ic } = this.data;
    const isBought = services.recharge.getisFirstCharge(pid);
    this.goldNumLb.text = i18n(Text.diamonds, g);
    const extra = (isBought ? oc : fc) ?? 0;
    this.grpExtra.visible = Number(extra) > 0;
    this.extraGoldLb.textFlow = tr1(Text.more, extra);
    this.firstChargeTimesImg.source = drc === 0 ? BONUS.none : isBought ? BONUS.again : BONUS.first;
    this.buyBtn.showPrice({ money: p });
    this.goodsBgImg.source = ic;
  }
}
