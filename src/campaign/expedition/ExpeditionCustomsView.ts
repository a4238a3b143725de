/*
 * Shows one chapter's map with its stages, its bar of stars and boxes, and the ways to its shops.
 * Opening chooses the chapter, clears what the former one left and runs the observers by hand;
 * afterwards they redraw as the player's data change, reusing the items already on the map.
 * Lastly, a merchant who was newly won is presented, through a timer that closing cancels. The
 * chapter and mode are shared with other views through the view model.
 */
import { openUnasked } from '../../core/attention.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ExpediBoxItem } from './ExpediBoxItem.ts';
import { ExpediCustomBossItem } from './ExpediCustomBossItem.ts';
import { type ChapterRow, ExpeditionBoxConst, ExpeditionConfig, ExpeditionMode } from './ExpeditionConfig.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const FIRST = 1;
const ITEM_SHOP = 6001;
const SHOP_ROUTE = { [ExpeditionMode.normal]: 3906, [ExpeditionMode.difficult]: 3914 } as Readonly<Record<number, number>>;
const BOX_MARGIN = 20;

export interface ExpeditionCustomsView extends Skins.ExpediCusSkin {}

/** The land of a chapter: a road from stage to stage, up to who rules it. */
@UIDef(['skins.ExpediCusSkin', 'skins.ExpediCusBsItemSkin', 'skins.ExpediChapBoxItemSkin'], Layer.UI_Main_Top)
export class ExpeditionCustomsView extends UIView {
  readonly #model = ExpeditionViewModel.getInst();
  /** The chapter on show. */
  curCId = 0;

  get #row(): ChapterRow | undefined {
    return ExpeditionConfig.getChapterConfById(this.curCId);
  }

  /** The chapter's shop, where the host lets it be. */
  get #shop() {
    // 0 stands for no shop: the shop is switched off, the chapter is unknown or it has none.
    return (this.#model.isShopOn && this.#row?.limitshop) || 0;
  }

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    // between the frame's dark ground and its title
    this.comPopTop.addChildAt(this.imgBg, 1);
    this.btnAdd.addComponent(Click).trigger = this.#model.onBtnAdd;
    // The mode picks the route: 3906 for normal chapters and 3914 for difficult ones.
    this.btnZtShop.addComponent(Click).trigger = () => route(SHOP_ROUTE[this.#model.curIdx], { sysId: ITEM_SHOP });
    this.btnDiscShop.addComponent(Click).trigger = () => (this.#shop ? openView('ExpediDiscShopView', this.#shop) : undefined);
  }

  override open(chapter?: number): void {
    super.open();
    // A missing chapter or 0 falls back to the last one shown, then to chapter 1. The choice is
    // stored for the next opening without an argument.
    this.curCId = this.#model.lastChapterId = chapter || this.#model.lastChapterId || FIRST;
    const row = this.#row;
    if (!row) return;
    this.setTitle(row.name);
    this.imgBg.source = row.background;
    // kept from the chapter before
    this.grpCus.removeChildren();
    this.grpBox.removeChildren();
    // The chapter's id is a plain field that wakes no observer, so these calls are needed. They
    // must follow the clearing, because updateBoxdatas reuses a child where it finds one and would
    // leave it at the former chapter's place.
    this.updateBoxdatas();
    this.updateDisShopEnter();
    this.updateDiscShopRed();
    this.#presentShop();
  }

  override close(): void {
    super.close();
    // Drops a merchant's window that is still waiting. Its entry is deleted only when the window
    // opens, so a cancelled one can be presented at a later opening.
    App.TimerMgr.removeAll(this);
  }

  @observer protected updateBtnVis(): void {
    this.btnZtShop.visible = this.#model.isShopOn;
  }

  @observer protected updateRemaNum(): void {
    this.labRemaNum.textFlow = this.#model.remaChaNumDes;
  }

  @observer protected updateBoxdatas(): void {
    const row = this.#row;
    if (!row) return;
    const places = this.#model.getPos(row.pos);
    const stages = ExpeditionConfig.stagesOf(row);
    for (const [i, customId] of stages.entries()) {
      // Places are counted from 1, so stage i stands at places[i + 1]. The place is given only
      // when the item is created; later runs find the item by its index and just set its data.
      const item = (this.grpCus.children[i] as ExpediCustomBossItem | undefined)
        ?? this.grpCus.addChild(Object.assign(new ExpediCustomBossItem(), places[i + 1]));
      item.setData({ customId, index: i + 1, isRuler: i === stages.length - 1 });
    }
    // The list may not hold this chapter yet; the defaults then give 0 stars, no boxes and an
    // empty bar.
    const chapter = user.expedition.chapListDatas[row.mode]?.find(({ chapterId }) => chapterId === row.id);
    const { getStarNum = 0, sumStarNum = 0, boxData = [] } = chapter ?? {};
    // Turns stars into pixels on a bar of 485. With 30 stars in all, a box at 10 lies at floor(485
    // * 10 / 30) = 161. A sum of 0 gives 0 instead of dividing by it.
    const placeOf = (stars: number) => (sumStarNum ? Math.floor((ExpeditionBoxConst.barWidth * stars) / sumStarNum) : 0);
    for (const [i, box] of boxData.entries()) {
      const item = (this.grpBox.children[i] as ExpediBoxItem | undefined) ?? this.grpBox.addChild(new ExpediBoxItem());
      // Centres the box on its place and then moves it 20 to the left.
      item.x = placeOf(box.confData.star) - item.width / 2 - BOX_MARGIN;
      item.setData(box);
    }
    // The bar uses the same scale as the boxes: 15 of 30 stars fill 242 of 485.
    this.barStar.width = placeOf(getStarNum);
    this.labStarNum.text = `${getStarNum}/${sumStarNum}`;
  }

  @observer protected updateDisShopEnter(): void {
    const left = user.expedition.getShopCountdown(this.#shop);
    this.grpDiscShop.visible = left > 0 && !this.#model.judeDiscShopAllBuy(this.#shop);
    this.labRemaT.text = DateUtils.getRemaTStr(left);
  }

  @observer protected updateDiscShopRed(): void {
    this.imgRed.visible = this.#model.discClickRed(this.#shop);
  }

  /** A victory has brought a merchant: he shows his goods once. */
  #presentShop() {
    const { popShopIdDatas } = this.#model;
    const chapter = this.curCId;
    const shop = popShopIdDatas[chapter];
    // Besides the waiting entry, the chapter's own shop must be available and still have time
    // left; otherwise the entry stays where it is.
    if (!shop || !this.#shop || !user.expedition.getShopCountdown(this.#shop)) return;
    // The chapter and shop were read beforehand, so the delayed call does not depend on what the
    // view shows by then. Deleting the entry before opening keeps the shop from being presented
    // twice.
    App.TimerMgr.doFrame(1, 1, () => {
      delete popShopIdDatas[chapter];
      openUnasked(() => openView('ExpediDiscShopView', shop));
    }, this);
  }
}
