/*
 * Shows the daily support: a bar with the legion's progress, the boxes above it and a list of
 * gifts to choose from. One observer redraws bar, labels and list, the other the boxes; both draw
 * on user.legionSupport, directly or through the view model. A tap on a gift runs from its row to
 * reqSupport, whose reply changes the model and so brings the observers to run again. The list has
 * to be built in init before the first observer can hand it rows.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionConst } from '../LegionConst.ts';
import { LegionSupportBoxAwardItem } from './LegionSupportBoxAwardItem.ts';
import { LegionSupportViewModel, type SupportRow } from './LegionSupportViewModel.ts';

const Text = { level: 1801, members: 1802, gift: 1803, exp: 1804, progress: 1805, done: 1806, doneToday: 1807, today: 1809 } as const;
const GAP = 10;

export interface LegionSupportView extends Skins.LegionSupportSkin {}

/** The daily support: each member gives once, and boxes open for all of them. */
@UIDef(['skins.LegionSupportSkin', 'skins.LegionSupportItemSkin', 'skins.LegionSupportAwardItemSkin'], Layer.UI_Popup_Top)
export class LegionSupportView extends PopupView {
  readonly #support = LegionSupportViewModel.getInst();
  #list!: ListBind<LegionSupportItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionSupportItemRenderer, renderSkin: 'skins.LegionSupportItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: GAP }),
    });
    this.labSupport.text = i18n(Text.today);
  }

  @observer protected updateSupport(): void {
    const { legion, legionSupport } = user;
    const { hasSupValue } = legionSupport;
    this.labProgress.text = hasSupValue;
    const most = LegionConfig.getMaxSuppValue();
    // The bar stops at its maximum while the label keeps the full sum: with a maximum of 1000, a
    // support of 1200 fills the bar and still reads 1200.
    this.bar.setProgressNewValue('', Math.min(most, hasSupValue), most);
    this.#list.setListData(this.#support.supTabData);
    // Level and member count come from the legion itself. While lvo is unset their labels keep
    // what they had, but bar and list above are already up to date.
    if (!legion.lvo) return;
    this.labLevel.textFlow = tr2(i18n(Text.level, legion.lvo.lv));
    this.labEffect.textFlow = tr2(i18n(Text.members, LegionConfig.getLevelConfig(legion.lvo.lv)?.menbernum));
  }

  @observer protected updateBoxes(): void {
    for (const [place, data] of this.#support.boxAwardData.entries()) {
      // Boxes are matched to records by position. The first run adds a child for each record,
      // later runs pass new data to the same children, so grpBoxes must hold these boxes alone and
      // in the order of the records.
      const box = this.grpBoxes.children[place] as LegionSupportBoxAwardItem | undefined;
      (box ?? this.grpBoxes.addChild(new LegionSupportBoxAwardItem())).setData(data);
    }
  }
}

interface LegionSupportItemRenderer extends Skins.LegionSupportItemSkin {}

class LegionSupportItemRenderer extends ListRow<SupportRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnSupport.onclick = () => this.#support();
    // The dot hangs on the day's gift and not on the row, so it goes out on all rows together once
    // one gift is given.
    this.btnSupport.addComponent(Reddot).listener = () => LegionSupportViewModel.getInst().judeCanSupportRed;
  }

  protected override dataChanged(): void {
    const { confData: { name, icon, des, labdes, cost, persongift, legionexp, worshipexp }, isCanSupp, imgId } = this.data;
    const price = keyValues.str2kv1(cost);
    // one of them a day
    holdsUp(this.btnSupport, this.parent!);
    // imgId is the row's index in the support table, so the order of that table decides which
    // background a gift gets.
    this.imgGround.source = LegionConst.supportSources[imgId];
    this.imgIcon.source = icon;
    this.imgDesc.source = labdes;
    this.labDesc.text = des;
    this.labGift.textFlow = tr2(i18n(Text.gift, keyValues.str2kv1(persongift).v));
    this.labExp.textFlow = tr2(i18n(Text.exp, legionexp));
    this.labProgress.textFlow = tr2(i18n(Text.progress, worshipexp));
    // done, it still says when to come back
    if (isCanSupp) this.btnSupport.showLabel(name);
    else this.btnSupport.showDone(i18n(Text.done));
    this.costItem.icon = ItemConfig.getData(price.k)?.icon ?? '';
    // A colour for the price is worked out only while a gift can still be given; after that, what
    // the player owns no longer matters here.
    this.costItem.setContent(BigNumUtils.format(price.v), undefined, isCanSupp ? priceColour(price) : undefined);
  }

  /**
   * Two checks come before any request: a gift already given today is answered with a toast, and a
   * price that computedGoods turns down ends here with nothing sent. The button still takes taps
   * after the gift, which is why the first check is needed.
   */
  #support(): unknown {
    const { confData: { id, cost }, isCanSupp } = this.data;
    if (!isCanSupp) return ToastUtils.show(Text.doneToday);
    const { k, v } = keyValues.str2kv1(cost);
    return CommonUtils.computedGoods(k, v) ? user.legionSupport.reqSupport(id) : undefined;
  }
}
