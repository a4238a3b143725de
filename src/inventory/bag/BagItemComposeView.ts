/*
 * Turns fragments into an item, as many times as the player chooses. Opening works out a plan from
 * the number held: what is made, how many fragments each takes, the maximum and the request to
 * send. Committing relies on that plan, so the window must have been opened first, but it checks
 * the bag once more before it sends anything.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ComposeInfo } from './BagViewModel.ts';

const Text = { compose: 408, lacks: 419, about: 434 } as const;
const MAKES_ITEM = 5;

export interface BagItemComposeView extends Skins.BagItemComposeSkin {}

/** Makes something of its fragments. */
@UIDef(['skins.BagItemComposeSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagItemComposeView extends PopupView {
  #fragment!: ItemRow;
  #plan: ComposeInfo | undefined;

  protected override init(): void {
    super.init();
    this.btnCompose.label = i18n(Text.compose);
    this.btnCompose.onclick = () => this.commit();
  }

  override open({ data }: { data: ItemRow }): void {
    super.open();
    this.#fragment = data;
    const held = user.bag.getCount(data.id);
    // Worked out once for each opening; a change in the bag meanwhile doesn't move the maximum.
    const { item, composeRate, max } = (this.#plan = services.bag.parseCompose(data, held));
    this.labDes.textFlow = tr1(Text.about, data.name, BigNumUtils.format(held), data.desc ?? '');
    this.grpFragment.show({ itemData: data, count: composeRate, isBottom: true });
    this.grpTarget.show({ itemData: item, isBottom: true });
    // The limits are set before the number. With too few fragments for even one, both are 0 and
    // the button is off.
    Object.assign(this.maxMin, { max, min: max ? 1 : 0 });
    this.maxMin.changeNum(1);
    this.btnCompose.isOff = !max;
    services.bag.setLinks(data.get, data.linked, this.grpLink);
    EventMgr.inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    // Releases what setLinks was given this group for in open.
    services.bag.releaseLinkListener(this.grpLink);
    super.close();
  }

  commit(): Promise<unknown> | undefined {
    const count = this.maxMin.getInput();
    const { composeRate, item, request } = this.#plan!;
    const { id, button } = this.#fragment;
    // At a composeRate of 10, making 3 needs 30 fragments. They are counted again here, as some
    // may have been spent since the window opened.
    if (!count || !ItemUtils.isEnough(id, composeRate * count)) {
      ToastUtils.show(Text.lacks);
      return undefined;
    }
    // The two requests count differently. For 3 items at a rate of 10, button 5 sends the
    // fragment's id with 30, and any other sends the made item's id with 3.
    return closing('BagItemComposeView', button === MAKES_ITEM ? request(id, count * composeRate) : request(item.id, count));
  }
}
