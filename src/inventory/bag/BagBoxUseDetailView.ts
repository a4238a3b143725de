/*
 * Shows the contents of a choice box as rows of four icons, without letting the player take one.
 * While the window is open it listens for three events: one swaps in another box without
 * reopening, one closes the window after a link, and one passes a tapped icon on to its details.
 * Both opening and swapping go through the same drawing, which leaves out what no level has shown
 * yet.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { isListed, isLocked } from './BagBoxUseView.ts';
import { BagItemView, rowsOf } from './BagItemView.ts';

const ITEM_DETAIL = 20000;
const COLUMNS = 4;
/**
 * Wider than the bag's own spacing, as there are four in a row: 4 × 110 and 3 × 32 take 536.
 */
const SPACE = { itemWidth: 110, itemGap: 32, itemOffset: 32 };

export interface BagBoxUseDetailView extends Skins.BagBoxUseDetailSkin {}

/** What can be taken from a box. */
@UIDef('skins.BagBoxUseDetailSkin', 'UI_Popup_Top')
export class BagBoxUseDetailView extends PopupView {
  #list!: ListBind<BagItemView>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: BagItemView, layout: new VerticalLayout({ gap: 12 }) });
  }

  override open({ data }: { data: ItemRow }): void {
    super.open();
    const { inst } = EventMgr;
    inst.on(GameEvent.UPDATE_BOX_CHOOSE, this.#redraw, this);
    inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    inst.on(GameEvent.FROM_BOX_CHOOSE, this.#look, this);
    this.#draw(data);
  }

  override close(): void {
    // Each removal names the same handler and owner as in open; a pair left out would go on
    // answering after the window has closed.
    const { inst } = EventMgr;
    inst.remove(GameEvent.UPDATE_BOX_CHOOSE, this.#redraw, this);
    inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#look, this);
    super.close();
  }

  #redraw({ data: { data } }: { data: { data: ItemRow } }) {
    this.#draw(data);
  }

  #look({ data: { data } }: { data: { data: ItemRow } }) {
    // Goes on without the tap's from, which BagRoute takes for a player who only looks.
    route(ITEM_DETAIL, { data });
  }

  #draw(box: ItemRow) {
    this.setTitle(box.name);
    const icons = services.bag.parseMultChooseBox(box).flatMap(({ id, c }): CommIconData[] => {
      const itemData = ItemConfig.getData(id);
      // With a preview of 10, a thing is left out at a passLevel of 10 and listed from 11 on. If
      // its condition is 30, it stays locked up to 29.
      if (!itemData || !isListed(itemData)) return [];
      const locked = isLocked(itemData);
      return [{
        itemData, count: c, isBottom: true, isClick: true, from: GameEvent.FROM_BOX_CHOOSE,
        widgetClazz: ['locked'], widget: { locked }, showName: locked ? services.bag.lockTextOf(itemData) : undefined,
      }];
    });
    // Ten icons make rows of 4, 4 and 2. The list is kept for the next box, so it is sent back to
    // its top.
    this.#list.setListData(rowsOf(icons, COLUMNS, SPACE)).itemList.scrollToTop();
    // The links come first, because the label shows only if they have put something into the
    // group.
    services.bag.setLinks(box.get, box.linked, this.grpLink);
    this.labFrom.visible = this.grpLink.numChildren > 0;
  }
}
