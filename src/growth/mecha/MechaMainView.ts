import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaEvent } from './mechaKinds.ts';
import type { MechaVo } from './MechaModel.ts';
import { MechaViewModel } from './MechaViewModel.ts';
import { getFragmentCtor } from './pages.ts';

const TITLE = 2000;
const STRIP = 688;
const PAGE_TOP = { belowHeads: 246, alone: 96 };
const EFFECT = { clip: 'yctx_mc_sjgx', scale: 1.25 };

export interface MechaMainView extends Skins.MechaMainViewSkin {}

/** The player's mechas, and the pages of the one that is chosen. */
@UIDef(['skins.MechaMainViewSkin', 'skins.MechaHeadItemSkin', 'skins.MechaSkillShowItemSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Popup_Top')
export class MechaMainView extends UIView {
  readonly #model = MechaViewModel.getInst();
  #heads!: ListBind;
  #effect: MCComponent | undefined;

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpPage;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(TITLE)).setTip({ desc: MechaConfig.getInitValue('rule') });
    this.#heads = this.grpHead.addComponent(ListBind).initialize({
      render: MechaHeadItem, renderSkin: 'skins.MechaHeadItemSkin', arrowShow: true,
      layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }),
    });
  }

  override open(): void {
    super.open();
    this.#heads.itemList.scrollToTop();
    this.#model.setFirstMechaId();
    const tabs = this.#tabs;
    const pages = this.getTransaction();
    pages.setStackSize(1);
    for (const { id } of tabs) pages.add(id, getFragmentCtor(id)!);
    openTabs(this, this.tabView, tabs, STRIP, this.#indexOf(this.#model.curIndex));
    for (const event of Object.values(MechaEvent)) EventMgr.inst.on(event, this.onHeroUpgradeCb, this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    this.#model.clearData();
    for (const event of Object.values(MechaEvent)) EventMgr.inst.remove(event, this.onHeroUpgradeCb, this);
    this.#endEffect();
  }

  selectView(page: number): void {
    this.tabView.onButtonClick(this.#indexOf(page));
  }

  #indexOf(page: number) {
    return Math.max(0, this.#tabs.findIndex(({ id }) => id === page));
  }

  /** A mecha has gained levels or a star. */
  onHeroUpgradeCb(): void {
    this.#endEffect();
    this.#effect = MCComponent.obtain(EFFECT.clip, 1);
    this.#effect.movieClip.blendMode = 'add';
    Object.assign(this.grpUpEff, { scaleX: EFFECT.scale, scaleY: EFFECT.scale });
    this.grpUpEff.addChild(this.#effect.movieClip);
  }

  @observer protected showPage(): void {
    const page = this.tabView.currentId;
    if (page === undefined || !this.tabView.grpBtn.numChildren) return;
    this.#model.setTargetIndex(page);
    this.frame.scene = this.#model.changeBg(page);
    // without heads the page begins higher
    this.grpPage.top = this.#model.isShowHead(page) ? PAGE_TOP.belowHeads : PAGE_TOP.alone;
    this.getTransaction().show(page);
  }

  @observer protected drawHeads(): void {
    // each of these changes a mark on some head
    void this.#model.uid;
    void user.mecha.bm;
    this.grpHead.visible = this.#model.isShowHead(this.tabView.currentId ?? 0);
    if (this.grpHead.visible) this.#heads.setListData(this.#model.mss(true).map((mecha) => ({ ...mecha })));
  }

  @observer protected drawReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  /** Pages that exist. */
  get #tabs() {
    return this.#model.btnTabDatas.filter(({ id }) => getFragmentCtor(id));
  }

  #endEffect() {
    this.grpUpEff.removeChildren();
    MCComponent.release(this.#effect);
    this.#effect = undefined;
  }
}

interface MechaHeadItem extends Skins.MechaHeadItemSkin {}

/** One of the player's mechas. */
class MechaHeadItem extends ListRow<MechaVo | undefined> {
  readonly #model = MechaViewModel.getInst();
  #icon: CommIcon | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => {
      if (!this.data) return;
      this.#model.setMechaId(this.data.id);
      this.#model.setSelectMechaSkillId(this.data.id);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, tid, lv = 0, sr = 0 } = this.data;
    const isFighting = id === user.mecha.bm;
    const model = this.#model;
    this.#icon ??= this.grpIcon.addChild(CommIcon.create());
    this.#icon.updatData({ itemData: MechaConfig.getMechaBaseVo(tid) as ItemRow, isClick: false, isBottom: true, extra: { lv, star: sr } });
    this.imgSel.visible = id === model.uid;
    this.imgFight.visible = isFighting;
    this.imgRed.visible = model.singleCanStar(sr, tid) || (isFighting && (model.singleCanUp(lv, tid) || model.canLearn));
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}
