import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';

const COLUMNS = 4;
const ICON = { first: 24, step: 149 };
const ROW = { width: 616, height: 150 };

export interface HeroGashaponReView extends Skins.HeroGashaponReViewSkin {}

/** All that can be won, each with its name. */
@UIDef('skins.HeroGashaponReViewSkin', Layer.UI_Popup_Top)
export class HeroGashaponReView extends PopupView {
  #list!: ListBind<PreviewRow>;

  protected override init(): void {
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: PreviewRow, layout: new VerticalLayout({ gap: 10 }) });
  }

  override open({ title, reward }: { title: string; reward: readonly AwardEntry[] }): void {
    super.open();
    this.setTitle(title);
    const rows = keyValues.separateTable(reward, COLUMNS) ?? [];
    this.#list.setListData(rows);
    if (rows.length) this.#list.itemList.scrollToItem(rows[0]);
  }
}

class PreviewRow extends ListRow<AwardEntry[]> {
  readonly #icons = this.addChild(new Group());

  constructor() {
    super();
    Object.assign(this, ROW);
  }

  protected override dataChanged(): void {
    this.#clear();
    for (const [place, { k, v }] of this.data.entries()) {
      const icon = CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom: true });
      this.#icons.addChild(Object.assign(icon, { x: ICON.first + place * ICON.step }));
    }
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#clear();
  }

  #clear() {
    for (const icon of this.#icons.children.slice()) if (icon instanceof CommIcon) CommIcon.release(icon);
    this.#icons.removeChildren();
  }
}
