import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { RechargeGiftViewModel } from './RechargeGiftViewModel.ts';

const Text = { hint: 2241 } as const;

export interface RechargeGiftView extends Skins.RechargeGiftViewSkin {}

/** The offer of the hour. */
@UIDef('skins.RechargeGiftViewSkin', Layer.UI_Popup_Top)
export class RechargeGiftView extends PopupView {
  readonly #model = RechargeGiftViewModel.getInst();
  #pid: number | string | undefined;

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.tipsTxt.text = i18n(Text.hint);
    this.closesBy(this.closeBtn);
    this.chargeBtn.onclick = () => !this.#model.isOver() && this.#model.cf && services.recharge.buyOffer(this.#model.cf.pid);
    turnRays(this.imgRays);
  }

  override open(): void {
    super.open();
    this.#model.setReddotNum();
  }

  @observer protected drawOffer(): void {
    const { cf } = this.#model;
    if (!cf) return;
    if (cf.pid !== this.#pid) this.skinState = this.skinState === 'left' ? 'right' : 'left';
    this.#pid = cf.pid;
    this.valueBit.text = String(cf.worth.v);
    this.icon.source = ItemConfig.getData(cf.worth.k)?.icon ?? '';
    this.awards.showAwards(cf.rewards);
    this.chargeBtn.showPrice(this.#model.isClose ? 'over' : services.recharge.priceOf(cf.pid));
  }

  @observer protected drawTime(): void {
    this.page.showTime(Math.max(0, this.#model.getModel().cd));
  }
}
