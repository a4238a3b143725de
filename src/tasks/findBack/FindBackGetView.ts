import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Way } from './FindBackModel.ts';

const Text = { tip: 3924, paid: 3925, free: 3926, found: 3928, cost: 506 } as const;

export interface FindBackGetView extends Skins.FindBackGetViewSkin {}

/** Finds the rewards of one system back: once for free, once for a price. */
@UIDef('skins.FindBackGetViewSkin', 'UI_Popup_Top')
export class FindBackGetView extends PopupView {
  #id = 0;

  protected override init(): void {
    super.init();
    this.tipsTxt.text = i18n(Text.tip);
    this.cost.setDes(i18n(Text.cost));
    this.freeBtn.addComponent(Click).trigger = () => services.findBack.getBack(this.#id, Way.free);
    this.btn.addComponent(Click).trigger = () => services.findBack.getBack(this.#id, Way.paid);
  }

  override open({ systemId }: { systemId: number }): void {
    super.open();
    this.#id = systemId;
    this.updateView();
  }

  @observer protected updateView(): void {
    const { findBack } = services;
    const id = this.#id;
    if (!id) return;
    if (!findBack.canFind(id)) {
      this.closeWidget();
      return;
    }
    this.setTitle(findBack.nameOf(id));
    const isFree = findBack.canFindByType(id, Way.free);
    const isForSale = findBack.canFindByType(id, Way.paid);
    this.freeAwards.showAwards(findBack.rewardOf(id, Way.free));
    this.awards.showAwards(findBack.rewardOf(id, Way.paid));
    this.freeBtn.label = i18n(isFree ? Text.free : Text.found);
    this.btn.label = i18n(isForSale ? Text.paid : Text.found);
    UIUtils.setGrayFilter(this.grpFree, !isFree);
    UIUtils.setGrayFilter(this.grpPaid, !isForSale);
    this.grpPaid.visible = this.grpPaid.inLayout = findBack.isSold(id);
    this.cost.visible = isForSale;
    if (isForSale) showCost(this.cost, findBack.getCost(id)!);
  }
}
