/*
 * A row with a tick mark, words, an icon and a red mark, each set by its own update method on the
 * parts that the skin brings.
 */
import { tr2 } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

export interface WorkSelectItem extends Skins.WorkSelectItemSkin {}

/** A box to tick with its words. Whoever places it says what a tap does. */
export class WorkSelectItem extends ListRow {
  constructor() {
    super();
    this.skinName = 'skins.WorkSelectItemSkin';
    // Needs the skin's parts, so the skin is set first.
    this.updateSelect(false);
    this.updateRed(false);
  }

  updateSelect(isSelected: boolean): void {
    this.selected = this.selectImg.visible = isSelected;
  }

  updateName(text: string): void {
    this.txt.textFlow = tr2(text);
  }

  updateIcon(source: string): void {
    this.icon.source = source;
    // An empty source also takes the icon out of the layout, so that it leaves no gap.
    this.icon.visible = this.icon.inLayout = source !== '';
  }

  updateRed(isRed: boolean): void {
    this.redImg.visible = isRed;
  }
}

registerSkinClass('WorkSelectItem', WorkSelectItem);
