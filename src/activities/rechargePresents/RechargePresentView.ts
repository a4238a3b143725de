import { i18n, tr1 } from '../../core/i18n.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimState } from '../framework/rewards.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { PresentDay } from './RechargePresentModel.ts';
import { RechargePresentViewModel } from './RechargePresentViewModel.ts';

const Text = {
  claim: 12, lacks: 22, over: 8210, rule: 8212, needs: 8213, total: 8215, worth: 8217, day: 8218, bought: 8220, hadBought: 8223,
  tooLittle: 8224, notBought: 8227, notYet: 8228, claimed: 8229,
} as const;
const NAMES = [8232, 8233, 8234];
const TAB = { width: 225, height: 62 };

export interface RechargePresentView extends Skins.GiftRechargeViewSkin {}

/** Three gifts for recharging; each brings something on every day that follows. */
@UIDef(['skins.GiftRechargeViewSkin', 'skins.CommRowSkin'])
export class RechargePresentView extends Fragment {
  readonly #model = RechargePresentViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    showsChosen(this, () => this.#tab);
    this.labDes3.text = i18n(Text.rule);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
    this.btnPurchase.onclick = () => this.#buy();
    this.btnPurchase.addComponent(Reddot).listener = () => this.#model.getGiftRedByIndex(this.#tab);
    this.tabView.setBtnHashData(NAMES.map((name, id) => ({ id, name: i18n(name), tabBtnData: TAB })));
    this.tabView.checkSuccess = (tab) => {
      this.#model.lookAt(tab);
      return true;
    };
  }

  override open(): void {
    super.open();
    this.tabView.onButtonClick(this.#model.curTabIndex);
  }

  @observer protected drawHeader(): void {
    const { isClose, curValue } = this.#model;
    this.labDes1.textFlow = isClose ? tr1(Text.over) : tr1(Text.total, curValue);
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawGift(): void {
    const gift = this.#model.getGiftBaseVo(this.#tab);
    this.#list.setListData(this.#model.getDataTaskListByType(this.#tab + 1).map((row) => this.#rowOf(row)));
    this.btnPurchase.visible = gift !== undefined;
    if (!gift) return;
    this.labDes4.textFlow = tr1(Text.needs, gift.num);
    this.labDes5.text = i18n(Text.worth, gift.n);
    // a tap tells what is missing
    UIUtils.setGrayFilter(this.btnPurchase, !this.#model.canBuyGift(gift));
    if (this.#model.hasBuyGift(gift.id)) this.btnPurchase.showDone(i18n(Text.bought));
    else this.btnPurchase.showPrice(gift.c[0]);
  }

  @observer protected drawReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  get #tab(): number {
    return this.tabView.currentIndex ?? 0;
  }

  #rowOf(row: PresentDay): CommRowData {
    const isReached = this.#model.getGiftDay(row.nId) >= row.day;
    return {
      id: String(row.idx), title: i18n(Text.day, row.day), awards: row.aw, state: claimState(isReached, this.#model.hasGet(row)),
      label: i18n(Text.claim), isEarly: !isReached, onTap: () => this.#claim(row),
    };
  }

  #claim(row: PresentDay): unknown {
    if (this.#model.hasGet(row)) return ToastUtils.show(Text.claimed);
    if (!this.#model.hasBuyGift(row.nId)) return ToastUtils.show(Text.notBought);
    return this.#model.canGet(row) ? this.#model.getItemGift(row.idx) : ToastUtils.show(Text.notYet);
  }

  #buy(): unknown {
    const { id, num, c: [cost] } = this.#model.getGiftBaseVo(this.#tab)!;
    if (this.#model.hasBuyGift(id)) return ToastUtils.show(Text.hadBought);
    if (this.#model.curValue < num) return ToastUtils.show(Text.tooLittle);
    return ItemUtils.isEnough(cost.k, cost.v) ? this.#model.buyItemGift(id) : ToastUtils.show(Text.lacks);
  }
}
