import { i18n, tr1 } from '../../core/i18n.ts';
import { DropConfig } from '../../core/items/DropConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import type { ItemCount } from '../../core/items/Item.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { IconRows } from './IconRows.ts';
import { dropIds } from '../levels/tables.ts';

const Text = { tip: 807, passing: 810, last: 811 } as const;

export interface IdleAwardsPreview extends Skins.IdleAwardsPreviewSkin {}

/** What the idle income will be once the level being fought is passed. */
@UIDef('skins.IdleAwardsPreviewSkin', 'UI_Popup_Top')
export class IdleAwardsPreview extends PopupView {
  #awards!: IconRows;

  protected override init(): void {
    super.init();
    this.labTip.text = i18n(Text.tip);
    this.#awards = new IconRows(this.grpList);
  }

  override open(): void {
    super.open();
    const { id, nextid, basecoin, additional } = user.levels.chapter;
    this.labPreview.textFlow = nextid && user.levels.passLevel < id ? tr1(Text.passing, id) : tr1(Text.last);
    const items: ItemCount[] = dropIds(additional).flatMap((drop) => DropConfig.getInstance().getDropItems(drop));
    if (Number.parseInt(String(basecoin), 10)) items.unshift({ id: ItemId.gold, c: 1 });
    this.#awards.show(ItemUtils.mergeAward(items).map(({ id: k }) => ({ k })));
  }

  override close(): void {
    super.close();
    this.#awards.clear();
  }
}
