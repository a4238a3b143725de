import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { ColorUtils } from '../core/values/ColorUtils.ts';
import { i18n } from '../core/i18n.ts';
import type { ItemRow } from '../core/items/Item.ts';
import { user } from '../core/user.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { CommIcon } from '../ui/icons/CommIcon.ts';
import { PanelBehavior } from '../ui/popups/PanelBehavior.ts';
import { PopupView } from '../ui/popups/PopupView.ts';

const Text = { title: 400, held: 401 } as const;

/** What pop-ups on one item have in common. */
type ItemParts = Pick<Skins.BagItemDetailSkin, 'grpIcon' | 'labName' | 'labCount' | 'labDes'>;

/** Draws the item; the icon goes back with `CommIcon.release`. */
export function drawItem({ grpIcon, labName, labCount, labDes }: ItemParts, item: ItemRow): CommIcon {
  ColorUtils.setTextColorByQuality(labName, item.name, item.quality);
  labCount.text = i18n(Text.held) + BigNumUtils.format(user.bag.getCount(item.id));
  labDes.text = item.desc ?? '';
  return grpIcon.addChild(CommIcon.create({ itemData: item, isClick: false }));
}

export interface BagItemDetailView extends Skins.BagItemDetailSkin {}

/** What an item is, and how many the player holds. */
@UIDef('skins.BagItemDetailSkin', 'UI_Popup_Top')
export class BagItemDetailView extends PopupView {
  #icon: CommIcon | undefined;

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.title));
  }

  override open({ data }: { data: ItemRow }): void {
    super.open();
    CommIcon.release(this.#icon);
    this.#icon = drawItem(this, data);
  }

  override close(): void {
    super.close();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}
