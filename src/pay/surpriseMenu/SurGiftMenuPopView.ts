import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { DailyGiftPackCheckBox } from '../hub/DailyGiftPackCheckBox.ts';
import { packCard } from './packCard.ts';
import { SurGiftMenuViewModel } from './SurGiftMenuViewModel.ts';

const Text = { ended: 1881, go: 413 } as const;
const SECOND = 1000;
const PAGE = 716;
const TURNS_AT = PAGE / 6;
const TURN_MS = 150;
const TARGET_AFTER_MS = 200;

export interface SurGiftMenuPopView extends Skins.SurGiftMenuPopViewSkin {}

/** The menus that are on offer, a page each. */
@UIDef(['skins.SurGiftMenuPopViewSkin', 'skins.DailyGiftPackCheckBoxSkin', 'skins.SurGiftMenuPopItemSkin'], Layer.UI_Popup_Top)
export class SurGiftMenuPopView extends UIView {
  readonly #model = SurGiftMenuViewModel.getInst();
  #pages!: ListBind;
  #selected = -1;
  #target = 0;

  override hasShade(): boolean {
    return true;
  }

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    this.#target = index;
    this.#model.cancelRed();
    App.TimerMgr.doTimer(TARGET_AFTER_MS, 1, this.#showTarget, this);
  }

  override close(): void {
    App.TimerMgr.remove(this.#showTarget, this);
    super.close();
  }

  protected override init(): void {
    this.btnClose.addComponent(Click).trigger = () => this.closeWidget();
    this.#pages = this.grpCont.addComponent(ListBind).initialize({ render: SurGiftMenuPopItem, layout: new HorizontalLayout({ gap: 0 }) });
    const { itemList } = this.#pages;
    itemList.scContent.throwSpeed = 0;
    itemList.setArrowCallback(() => this.#select(this.#page));
    itemList.setListChangeEndCallback(() => this.#settle());
  }

  @observer protected updatePages(): void {
    const menus = this.#model.sureGiftMenuIds;
    this.grpCheckBox.removeChildren();
    for (const page of menus.keys()) {
      const dot = this.grpCheckBox.addChild(new DailyGiftPackCheckBox());
      dot.addComponent(Click).trigger = () => this.#turnTo(page);
    }
    this.grpCheckBox.visible = menus.length > 1;
    this.#selected = -1;
    this.#select(0);
    this.#pages.setListData(menus);
    this.#pages.itemList.scrollToTop();
  }

  get #page() {
    return Math.floor(this.#pages.itemList.getScrollH() / PAGE);
  }

  #showTarget() {
    if (this.#target > 0) this.#turnTo(this.#target);
  }

  /** A short drag to either side goes back, a longer one turns the page. */
  #settle() {
    if (this.#selected < 0) return;
    const offset = this.#pages.itemList.getScrollH() - this.#selected * PAGE;
    const isNext = offset > TURNS_AT || (offset < 0 && offset > -TURNS_AT);
    this.#turnTo(Math.min(this.#page + (isNext ? 1 : 0), this.grpCheckBox.numChildren - 1));
  }

  #turnTo(page: number) {
    this.#pages.itemList.scrollToItem2(page, TURN_MS);
    this.#select(page);
  }

  #select(page: number) {
    if (page === this.#selected || !this.grpCheckBox.children[page]) return;
    this.#selected = page;
    this.grpCheckBox.children.forEach((dot, index) => (dot as DailyGiftPackCheckBox).setSelected(index === page));
  }
}

interface SurGiftMenuPopItem extends Skins.SurGiftMenuPopItemSkin {}

class SurGiftMenuPopItem extends ListRow<Tables['repayshop_surgiftmenu']> {
  constructor() {
    super();
    this.skinName = 'skins.SurGiftMenuPopItemSkin';
  }

  protected override dataChanged(): void {
    const model = SurGiftMenuViewModel.getInst();
    const packs = model.packsOf(this.data);
    this.labName.text = this.data.name;
    this.offers.showOffers(packs.map((pack, place) => (
      { ...packCard(pack, place, packs), label: i18n(Text.go), onTap: () => model.openRepayShopMain() }
    )));
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
    this.#tick();
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#tick, this);
  }

  #tick() {
    const model = SurGiftMenuViewModel.getInst();
    const left = model.leftOf(this.data);
    this.lbLeftTime.text = left > 0 ? model.getLeftTime(left) : i18n(Text.ended);
  }
}
