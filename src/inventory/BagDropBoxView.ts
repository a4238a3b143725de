import { observableRef } from 'mobx';
import { i18n } from '../core/i18n.ts';
import { ItemEffect, type ItemRow } from '../core/items/Item.ts';
import { closing } from '../core/lostReplies.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { observer } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { PopupView } from '../ui/popups/PopupView.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { UIUtils } from '../ui/UIUtils.ts';
import { describe } from './BagItemDetailView.ts';
import { isMoraleItem } from './isMoraleItem.ts';

const Text = { use: 407, lacking: 7662, moraleFull: 824 } as const;
const NO_LIMIT = -1;

export interface BagDropBoxView extends Skins.BagDropBoxSkin {}

/** Uses so many of an item. */
@UIDef(['skins.BagDropBoxSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagDropBoxView extends PopupView {
  @observableRef accessor #item: ItemRow | undefined;

  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.btnUse.addComponent(Click).trigger = () => this.#use();
    this.maxMin.onChange = (count) => UIUtils.setGrayFilter(this.btnUse, count < 1 || !user.bag.hasKeysFor(this.#item!, count));
  }

  override open({ data }: { data: ItemRow }): void {
    super.open();
    this.#item = data;
    this.thing.show(data.icon);
    this.drawLimit();
    const { effecttype, defaultnum = 1 } = data;
    this.maxMin.changeNum(effecttype === ItemEffect.box ? Number(user.bag.getCount(data.id)) : defaultnum);
  }

  /** Who has opened it again before the reply has fewer then. */
  @observer protected drawLimit(): void {
    if (!this.#item) return;
    describe(this, this.#item);
    const { id, batchusenum = NO_LIMIT } = this.#item;
    const held = Number(user.bag.getCount(id));
    const usable = isMoraleItem(this.#item) ? Math.min(held, services.idle.getMoraleRoom(this.#item)) : held;
    const most = batchusenum === NO_LIMIT ? usable : Math.min(usable, batchusenum);
    this.maxMin.max = most;
    if (this.maxMin.getInput() > most) this.maxMin.changeNum(most);
  }

  #use() {
    const count = this.maxMin.getInput();
    if (!count) {
      ToastUtils.show(user.bag.getCount(this.#item!.id) === '0' ? Text.lacking : Text.moraleFull);
      return undefined;
    }
    return closing('BagDropBoxView', user.bag.useItemRequest(this.#item!.id, count));
  }
}
