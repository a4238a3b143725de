import { i18n } from '../core/i18n.ts';
import type { ItemRow } from '../core/items/Item.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { PanelBehavior } from '../ui/popups/PanelBehavior.ts';
import { PopupView } from '../ui/popups/PopupView.ts';
import { drawItem } from './BagItemDetailView.ts';
import { isMoraleItem } from './isMoraleItem.ts';

const USE = 407;
/** Items of this kind are used all at once. */
const ALL_AT_ONCE = 8;
const NO_LIMIT = -1;

export interface BagDropBoxView extends Skins.BagDropBoxSkin {}

/** Uses so many of an item. */
@UIDef(['skins.BagDropBoxSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagDropBoxView extends PopupView {
  #item: ItemRow | undefined;

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(USE));
    this.btnUse.label = i18n(USE);
    this.btnUse.addComponent(Click).trigger = () => this.#use();
  }

  override open({ data }: { data: ItemRow }): void {
    super.open();
    this.#item = data;
    drawItem(this, data);
    const { effecttype, defaultnum = 1, batchusenum = NO_LIMIT } = data;
    const held = Number(user.bag.getCount(data.id));
    const usable = isMoraleItem(data) ? Math.min(held, services.idle.getMoraleRoom(data)) : held;
    const first = effecttype === ALL_AT_ONCE ? held : defaultnum;
    this.maxMin.max = batchusenum === NO_LIMIT ? usable : Math.min(usable, batchusenum);
    this.maxMin.changeNum(first);
  }

  #use() {
    const count = this.maxMin.getInput();
    if (!count) return undefined;
    this.closeWidget();
    return user.bag.useItemRequest(this.#item!.id, count);
  }
}
