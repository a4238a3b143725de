import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';
import { MoraleType } from './MoraleType.ts';
import { parseCost, setting } from '../levels/tables.ts';

const Text = {
  help: 103, free: 174, use: 407, nothing: 104, freePoints: 796, paidPoints: 797, current: 795,
  noNeed: 105, retrieve: 173, tooPoor: 514,
} as const;
const MORALE = 3;

export interface MoraleRetrieveView extends Skins.MoraleRetrieveSkin {}

/** Lost morale comes back as an item, once for nothing and once for money; the item can be used. */
@UIDef(['skins.MoraleRetrieveSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class MoraleRetrieveView extends PopupView {
  readonly #model = IdleViewModel.getInst();
  #costs: CostLabItemRenderer[] = [];

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    this.freeTxt.text = i18n(Text.free);
    this.btn2.label = i18n(Text.use);
    this.btn1.addComponent(Click).trigger = () => this.#retrieve();
    this.btn1.addComponent(Reddot).listener = () => this.#model.hasFreeFind;
    this.btn2.addComponent(Click).trigger = () => this.#model.useMorale();
  }

  override open(): void {
    super.open();
    this.#costs = [this.grpCost1, this.grpCost2].map((group) => group.addChild(new CostLabItemRenderer()));
  }

  override close(): void {
    super.close();
    for (const cost of this.#costs) cost.removeSelf();
    this.#costs = [];
  }

  /** The item and the amount that all lost morale costs. */
  get #price(): [id: number, amount: number] {
    const [id, perPoint] = parseCost(setting('retrievePrice'));
    return [id, perPoint * this.#model.rem];
  }

  @observer protected drawRetrieve(): void {
    const model = this.#model;
    const { rem, retrieveReward: { per, k, v } } = model;
    const isFreeUsed = model.isRetrieved(MoraleType.MORALETYPE_1);
    const isAllUsed = isFreeUsed && model.isRetrieved(MoraleType.MORALETYPE_2);
    const count = (v * rem) / per;
    this.grpIcon1.show({ itemData: ItemConfig.getData(k), count, isBottom: true });
    if (isAllUsed || rem <= 0) this.labDes1.text = i18n(Text.nothing);
    else this.labDes1.text = i18n(isFreeUsed ? Text.paidPoints : Text.freePoints, count * per);

    const [costId, price] = this.#price;
    const [cost] = this.#costs;
    if (cost) {
      cost.icon = ItemConfig.getData(costId)?.icon ?? '';
      cost.setText(price);
      cost.visible = isFreeUsed && !isAllUsed;
    }
    this.hasGetImg1.visible = isAllUsed;
    this.skinState = isFreeUsed && !isAllUsed ? 'costs' : 'free';
    this.freeTxt.visible = model.hasFreeFind;
    const isNeeded = rem > 0;
    this.btn1.label = i18n(isNeeded ? Text.retrieve : Text.noNeed);
    this.btn1.visible = !isNeeded || !isAllUsed;
    UIUtils.setBtnTouchEnable(this.btn1, isNeeded);
  }

  @observer protected drawUse(): void {
    const { retrieveReward: { k }, curMorale } = this.#model;
    const item = ItemConfig.getData(k);
    const held = user.bag.getCount(k);
    const morale = parseCost(item?.param ?? '0:1')[1];
    this.labDes2.text = i18n(Text.current, curMorale);
    const count = morale * Math.min(Number(held), this.#model.getMoraleRoom(item));
    this.grpIcon2.show({ itemData: ItemConfig.getData(MORALE), count, showCount: true, isBottom: true });
    const cost = this.#costs[1];
    if (cost) {
      cost.icon = item?.icon ?? '';
      cost.setContent(BigNumUtils.format(held), undefined, Number(held) > 0 ? undefined : TextColor.RED);
    }
    UIUtils.setBtnTouchEnable(this.btn2, ItemUtils.isEnough(k, 1));
  }

  #retrieve() {
    if (!this.#model.isRetrieved(MoraleType.MORALETYPE_1)) return user.levels.reqRetrieve(MoraleType.MORALETYPE_1);
    if (CommonUtils.computedGoods(...this.#price)) return user.levels.reqRetrieve(MoraleType.MORALETYPE_2);
    ToastUtils.showTipsDownToUp(i18n(Text.tooPoor));
    return undefined;
  }
}
