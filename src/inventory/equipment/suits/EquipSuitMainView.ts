import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIconBehavior } from '../../../ui/icons/CommIconBehavior.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { EquipSuit } from '../EquipSuit.ts';
import type { EquipVo } from '../EquipVo.ts';
import { getSuitFragmentCtor, pageOfKind } from './pages.ts';

const MEMBERS = 4;
const SCALE = 0.85;
const GAP = 6;

export interface EquipSuitMainView extends Skins.EquipSuitMainViewSkin {}

/** All that the suit of a piece gives, and what of it works. */
@UIDef(['skins.EquipSuitMainViewSkin', 'skins.EquipSuitItemSkin'], 'UI_Popup_Top')
export class EquipSuitMainView extends PopupView {
  readonly #model = BuildViewModel.getInst();
  #icons!: CommIconBehavior;

  override getContainer() {
    return this.grpPage;
  }

  protected override init(): void {
    super.init();
    this.#icons = this.addComponent(CommIconBehavior).init(MEMBERS);
    for (const icon of this.#icons.icons) this.itemGrp.addChild(Object.assign(icon, { scaleX: SCALE, scaleY: SCALE }));
  }

  override open(piece?: EquipVo): void {
    super.open();
    if (!piece) return;
    const model = this.#model;
    model.setSuitEquip(piece);
    const pages = this.getTransaction();
    pages.setStackSize(1);
    const tabs = model.btnTabDatas;
    const width = Math.floor((this.tabView.width - GAP * (tabs.length - 1)) / tabs.length);
    this.tabView.setGap(GAP);
    this.tabView.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { width, height: 62, labSize: 24 } })));
    for (const { id } of tabs) pages.add(id, getSuitFragmentCtor(id));
    this.drawHeader();
    App.TimerMgr.doFrame(1, 1, this.#chooseTab, this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    this.#model.clearSuitData();
  }

  @observer protected showPage(): void {
    const page = this.tabView.currentId;
    if (page === undefined || !this.#model.curSuitEquip) return;
    this.getTransaction().show(page);
    this.drawHeader();
  }

  drawHeader(): void {
    const piece = this.#model.curSuitEquip;
    const suit = EquipSuit.getSuit(piece?.config.equipsuitid);
    if (!piece || !suit) return;
    ColorUtils.setTextItemColor(this.nameTxt, suit);
    [...EquipSuit.computedActiveSuit(piece.hid, suit.equipsuitid).values()].forEach(({ v: worn, c: itemData }, place) => {
      const icon = this.#icons.getIcon(place);
      icon?.updatData({ itemData, isBottom: true, textSize: 22, isClick: false, extra: worn?.createItemIconExtra(true) });
      if (icon) UIUtils.setGrayFilter(icon, !worn);
    });
  }

  /** The page that was asked for, as far as the suit has it. */
  #chooseTab() {
    const wanted = pageOfKind(this.#model.curSuitIndex);
    const place = this.#model.btnTabDatas.findIndex(({ id }) => getSuitFragmentCtor(id) === wanted);
    this.tabView.onButtonClick(Math.max(0, place));
  }
}
