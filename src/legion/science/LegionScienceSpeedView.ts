import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionSpeedItemState } from '../LegionDefine.ts';
import { LegionScienceViewModel } from './LegionScienceViewModel.ts';
import { showStudy } from './studyProgress.ts';

const Text = { studying: 1388, use: 1396, shortens: 1406, owned: 1414, tooMuch: 1422, finish: 1425, done: 1432 } as const;
const GAP = 5;
const MINUTE = 60;
const SECOND = 1000;

export interface LegionScienceSpeedView extends Skins.LegionScienceSpeedSkin {}

/** Items that shorten the running study. */
@UIDef(['skins.LegionScienceSpeedSkin', 'skins.LegionScienceSpeedRendererSkin'], Layer.UI_Popup_Top)
export class LegionScienceSpeedView extends PopupView {
  readonly #science = LegionScienceViewModel.getInst();
  #list!: ListBind<LegionScienSpeItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionScienSpeItemRenderer, renderSkin: 'skins.LegionScienceSpeedRendererSkin', arrowShow: true, layout: new VerticalLayout({ gap: GAP }),
    });
    Object.assign(this.btnFinish, { label: i18n(Text.finish), onclick: () => closing('LegionScienceSpeedView', user.legionScience.reqFinshStudy()) });
  }

  @observer protected updateList(): void {
    const { scienSpeItemDatas, isFinshStudyRed: isDone } = this.#science;
    this.#list.setListData(scienSpeItemDatas.map((item) => ({ ...item, isDone })));
  }

  /** It never outlives the study. */
  @observer protected updateStudy(): void {
    const { svo, scienceVoMap } = user.legionScience;
    if (svo) this.labStudy.textFlow = tr2(i18n(Text.studying, scienceVoMap.get(svo.id)?.confiData.name));
    else closeView('LegionScienceSpeedView');
  }

  @observer protected updateProgress(): void {
    showStudy(this.bar);
    this.btnFinish.visible = this.#science.remaStuT <= 0;
  }
}

interface LegionScienSpeItemRenderer extends Skins.LegionScienceSpeedRendererSkin {}

class LegionScienSpeItemRenderer extends ListRow<{ id: number; itemId: number; isDone: boolean }> {
  count = 0;
  useCount = 1;
  state: number = LegionSpeedItemState.NONE_ITEM;
  readonly #science = LegionScienceViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnPlus.taps = this.btnMinus.taps = 'step';
    this.btnPlus.addComponent(Click).trigger = () => this.#change(1);
    this.btnMinus.addComponent(Click).trigger = () => this.#change(-1);
    this.btnUse.onclick = () => this.#use();
  }

  protected override dataChanged(): void {
    const { itemId } = this.data;
    const itemData = ItemConfig.getData(itemId);
    this.count = Number(user.bag.getCount(itemId));
    this.state = this.count > 0 ? LegionSpeedItemState.HAS_ITEM : LegionSpeedItemState.NONE_ITEM;
    this.labName.text = itemData?.name ?? '';
    this.labDesc.textFlow = tr2(i18n(Text.shortens, this.#row.speedup / MINUTE));
    this.labOwned.textFlow = tr2(i18n(Text.owned, BigNumUtils.format(this.count)));
    this.icon.show({ itemData });
    this.useCount = 1;
    this.#showCount();
  }

  get #row() {
    return LegionConfig.getLegionSpeedItemConfById(this.data.id)!;
  }

  /** What the chosen number costs who doesn't own any. */
  get #price(): KeyValue {
    const { k, v } = keyValues.str2kv1(this.#row.price);
    return { k, v: v * this.useCount };
  }

  #change(by: number) {
    // nobody pays for more than shortens it
    const useful = Math.ceil(this.#science.remaStuT / (this.#row.speedup * SECOND));
    const most = this.state === LegionSpeedItemState.HAS_ITEM ? this.count : useful;
    this.useCount = Math.max(1, Math.min(most, this.useCount + by));
    this.#showCount();
  }

  #showCount() {
    this.labUse.text = this.useCount;
    const isOwned = this.state === LegionSpeedItemState.HAS_ITEM;
    this.skinState = isOwned ? 'owned' : 'costs';
    if (isOwned) this.btnUse.showLabel(i18n(Text.use));
    else this.btnUse.showPrice(this.#price);
    if (!this.data.isDone) return;
    this.btnUse.showDone(i18n(Text.done));
    this.btnUse.enabled = false;
  }

  #use(): unknown {
    const { itemId } = this.data;
    const { useCount } = this;
    if (this.state === LegionSpeedItemState.NONE_ITEM) {
      const { k, v } = this.#price;
      return CommonUtils.computedGoods(k, v) ? user.legionScience.reqBuyItemAndSpeedStudy(itemId, useCount) : undefined;
    }
    const speedUp = () => user.legionScience.reqSpeedByItemStudy(itemId, useCount);
    if (useCount * this.#row.speedup * SECOND <= this.#science.remaStuT) return speedUp();
    CommonUtils.showCommonTipView({ tipStr: i18n(Text.tooMuch), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: speedUp });
    return undefined;
  }
}
