/*
 * Shows the arms of the selected quality as a two-column list, under a row of tabs, with the box
 * that belongs to that quality. The selected tab index drives everything: checkChangeView may
 * refuse a locked tab, and updateView turns the index into a quality and fills the list and the
 * box line. Each row then draws its own arm from the view model and opens the star or the reset
 * window. Opening and closing are a pair, since the tabs are set up in one and disposed of in the
 * other.
 */
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { ArmsRow } from './ArmsConfig.ts';
import { ArmsIcon } from './ArmsIcon.ts';
import { ArmsQuality } from './armsKinds.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

const ITEM_DETAIL = 20000;
const FIRST_QUALITY = ArmsQuality.ARMS_QUALITY1;
const Text = { held: 1451, fragments: 1456, locked: 1461, reset: 1463 } as const;
const Colour = { held: '#E3D7BB', enough: '#53DC74', lacking: '#F33737' } as const;
const ICON_SCALE = 0.85;
const TAB_GAP = 9;

export interface ArmsView extends Skins.ArmsViewSkin {}

/** The arms of one quality: each strengthens the army or the fort once it is activated. */
@UIDef(['skins.ArmsViewSkin', 'skins.ArmsItemSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Popup_Top')
export class ArmsView extends UIView {
  readonly #model = ArmsViewModel.getInst();
  #list!: ListBind<ArmsItem>;

  protected override init(): void {
    super.init();
    this.grpBox.addComponent(Click).trigger = () => route(ITEM_DETAIL, { data: this.#model.getBoxBaseData(this.tab.currentIndex) });
    // keepsOrder leaves the rows in place while the list is open. An arm that wins a star would
    // otherwise jump elsewhere, because its sort key changes with its stars.
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ArmsItem, renderSkin: 'skins.ArmsItemSkin', arrowShow: true, tileDist: 1, keepsOrder: true,
      layout: new TileLayout({ gapH: 8, gapV: 8, columns: 2, paddingTop: 4 }),
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    this.tab.setGap(TAB_GAP);
    // The tabs were disposed of at the last closing, so their data and their check are given anew.
    // The check must be in place before the first tab is chosen, which happens one frame later.
    this.tab.setBtnHashData(this.#model.btnViewTabDatas);
    this.tab.checkSuccess = (index) => this.checkChangeView(index);
    App.TimerMgr.doFrame(1, 1, () => this.tab.onButtonClick(0), this);
  }

  override close(): void {
    super.close();
    // Without this, a window closed in the frame it was opened would still choose its first tab
    // after the tabs are gone.
    App.TimerMgr.removeAll(this);
    this.tab.dispose();
  }

  checkChangeView(index: number): boolean {
    // Tabs count from 0 and qualities from 4, so tab 2 asks about quality 6. Returning false
    // refuses the change.
    const quality = index + FIRST_QUALITY;
    if (this.#model.getQualityLockState(quality)) {
      ToastUtils.showTipsDownToUp(i18n(Text.locked, this.#model.getNeedLevelOpen(quality), this.#model.getQualityDesc(quality)));
      return false;
    }
    this.#list.itemList.scrollToTop();
    return true;
  }

  @observer protected updateView(): void {
    const { currentIndex } = this.tab;
    // Shallow copies go to the list, so each run hands it new objects and not the table's own
    // rows.
    this.#list.setListData(this.#model.getShowListByQua(currentIndex + FIRST_QUALITY).map((row) => ({ ...row })));
    const box = this.#model.getBoxBaseData(currentIndex);
    this.iconImg.source = box?.icon;
    this.descTxt.textFlow = tr1(Text.held, Colour.held, BigNumUtils.format(box ? user.bag.getCount(box.id) : 0));
  }

  @observer protected udpateReds(): void {
    // The ids are the tab positions 0 to 3, as btnViewTabDatas numbers them.
    for (const { id, tabBtnData } of this.#model.btnViewTabDatas) this.tab.updateReddotTab(id, tabBtnData.isRed);
  }
}

interface ArmsItem extends Skins.ArmsItemSkin {}

/** An arm: what it gives, and whether it can be activated or win a star. */
class ArmsItem extends ListRow<ArmsRow | undefined> {
  readonly #model = ArmsViewModel.getInst();
  #icon!: ArmsIcon;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#icon = new ArmsIcon(this, ICON_SCALE);
    this.resetBtn.label = i18n(Text.reset);
    this.bgImg.addComponent(Click).trigger = () => this.data && openView('ArmsStarView', this.data.id);
    this.resetBtn.onclick = () => this.data && openView('ArmsResetView', { baseId: this.data.id });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const row = this.data;
    if (!row) return;
    const { id, name, quality, patchid, starmax } = row;
    const model = this.#model;
    const vo = model.getArmsDataVo(id);
    const stars = vo?.sr ?? 0;
    const isActive = vo !== undefined;
    const isFull = stars >= starmax;
    // The dot also counts what boxes could supply, unlike the colour of the number below. A row
    // can thus show a dot beside a count in the lacking colour.
    const isRed = model.isShowOneVoRedDots(id) && !isFull;
    const need = model.getCurStarNeedCost(row, stars, isActive);
    ColorUtils.setTextColorByQuality(this.nameTxt, name, quality);
    if (isActive) this.descTxt.textFlow = tr2(row.desc, model.getAttrDesc(row, stars));
    else this.descTxt.text = row.details;
    this.numTxt.visible = !isFull;
    this.numTxt.textFlow = tr1(
      Text.fragments, ItemUtils.isEnough(patchid, need) ? Colour.enough : Colour.lacking, BigNumUtils.format(user.bag.getCount(patchid)), need,
    );
    const { canUpImg, canActImg, actGrp, maxImg, resetBtn } = this;
    // At most one of these four marks shows. An active arm that is neither full nor payable shows
    // none of them, and an inactive one that cannot be paid shows actGrp.
    canUpImg.visible = isActive && isRed;
    canActImg.visible = !isActive && isRed;
    actGrp.visible = !isActive && !isRed && !isFull;
    maxImg.visible = isActive && isFull;
    resetBtn.visible = model.getCanReset(id) !== undefined;
    // Hidden parts also leave the layout, so that they take up no room.
    for (const part of [canUpImg, canActImg, actGrp, maxImg, resetBtn]) part.inLayout = part.visible;
    this.redImg.visible = isRed;
    UIUtils.setGrayFilter(this.bgImg, !isActive);
    UIUtils.setGrayFilter(this.iconGrp, !isActive);
    this.#icon.show(row, stars);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#icon.clear();
  }
}
