/*
 * Shows an item with the amount held against the amount needed, in green with a tick or in red
 * with a plus. The icon is borrowed from the pool of `CommIcon` on entering the stage and given
 * back on leaving, so `dataChanged` draws on it just while the row holds one. What a tap does
 * depends on `isEnough`.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import { ItemUtils } from '../items/ItemUtils.ts';

const SCALE = 0.85;
const Text = { count: 272, title: 223 } as const;

export interface HeroPropItemRenderer extends Skins.HeroPropItemRendererSkin {}

/** One item of what a hero's next step costs: what there is and what it takes. */
export class HeroPropItemRenderer extends ListRow<{ item: AwardEntry; isEnough: boolean } | undefined> {
  #icon: CommIcon | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.#tapped();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // `create` sets the scale to 1, so the row's own scale has to be put on afterwards.
    this.#icon = this.grpItem.addChild(Object.assign(CommIcon.create(), { scaleX: SCALE, scaleY: SCALE }));
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    // The pool may hand a released icon to someone else; a kept reference would draw over theirs.
    this.#icon = undefined;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { item, isEnough } = data;
    // The icon itself ignores taps, which are answered by the row's own `Click`.
    this.#icon?.updatData({ itemData: ItemConfig.getData(item.k), isClick: false });
    this.imgTick.visible = isEnough;
    this.imgAdd.visible = !isEnough;
    const colour = isEnough ? TextColor._GREEN : TextColor._RED;
    const held = BigNumUtils.format(user.bag.getCount(item.k));
    this.labCount.textFlow = tr1(Text.count, colour, held, BigNumUtils.format(item.v));
  }

  #tapped() {
    const { data } = this;
    if (!data) return;
    const { item, isEnough } = data;
    if (isEnough) {
      ItemUtils.showDetail(item.k);
      return;
    }
    const need = Number(item.v);
    // The bag is read at the tap, `isEnough` came earlier with the data. Needing 10 and holding 4
    // gives 6; holding 12 by now gives 1 instead of -2.
    const missing = Math.max(1, need - Number(user.bag.getCount(item.k)));
    ItemUtils.useItemBox(item.k, need, missing, true, { titleStr: i18n(Text.title) });
  }
}
