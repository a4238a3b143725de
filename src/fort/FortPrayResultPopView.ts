import { htmlParser } from '../core/i18n.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { CommIcon } from '../ui/icons/CommIcon.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';

export interface PrayResult {
  descStr: string;
  /** Empty: no experience was won. */
  expStr: string;
  awards: readonly AwardEntry[];
  /** Nothing was paid for them. */
  isFree: boolean;
}

export interface FortPrayResultPopView extends Skins.FortPrayResultPopSkin {}

/** What a prayer or a help has brought. */
@UIDef('skins.FortPrayResultPopSkin', Layer.UI_Popup_Top)
export class FortPrayResultPopView extends UIView {
  #icons: CommIcon[] = [];

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  override open({ descStr, expStr, awards, isFree }: PrayResult): void {
    super.open();
    this.btnClose.visible = !isFree;
    this.labClose.visible = isFree;
    this.labDes.textFlow = htmlParser(descStr);
    this.labExp.textFlow = expStr ? htmlParser(expStr) : [];
    this.#icons = awards.map(({ k, v: count }) =>
      this.grpAwards.addChild(CommIcon.create({ itemData: ItemConfig.getData(k), count, isBottom: true })));
  }

  override close(): void {
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#icons = [];
    super.close();
  }

  protected override init(): void {
    this.closesAnywhere();
    this.closesBy(this.btnClose, this.comTop.btnBack);
  }
}
