/*
 * Shows the options of a box as a grid and keeps which one is chosen. Options become entries in
 * setData, which marks the chosen one, cuts the entries into rows with rowsOf and hands these to a
 * list. A later choice through setChooseId only sets the marks anew and redraws. The list is made
 * when it is first needed, with whatever createListParam of the subclass returns.
 */
import { GameEvent } from '../../core/GameEvent.ts';
import type { BoxOption } from '../../core/items/boxes.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import type { ListProps } from '../../ui/lists/CommonListBase.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { BagItemView, rowsOf } from './BagItemView.ts';

/** An option as a grid shows it. */
export type ChooseEntry = CommIconData & { id: string };

const SPACE = { itemWidth: 110, itemGap: 32, itemOffset: 32 };

/** The options of a box, of which one is taken. Others change how a list and its entries look. */
export class BoxChooseWidget extends BaseWidget {
  /**
   * Entries in a row.
   */
  column = 4;
  theChooseId: string | undefined = undefined;
  items: ChooseEntry[] = [];
  /** The owner redraws by itself. */
  nofresh = false;
  #list: ListBind<BagItemView> | undefined;

  createListParam(): ListProps {
    return { width: 600, height: 400, render: BagItemView, layout: new VerticalLayout({ gap: 21 }) };
  }

  createItem({ i, id, c }: BoxOption): ChooseEntry {
    // The entry's id is that of the option, not of the item, so the choice is compared with i.
    return {
      id: i, itemData: ItemConfig.getData(id), count: c, isBottom: true, isClick: true, from: GameEvent.FROM_BOX_CHOOSE,
      widgetClazz: ['choose', 'isGray'], widget: { selected: false, gray: services.appearance.getAppearanceTitleHas(Number(id)) },
    };
  }

  create(): this {
    // Made once; refresh comes through here too, so no caller has to create the list first.
    this.#list ??= this.addComponent(ListBind).initialize(this.createListParam());
    return this;
  }

  setData(options: readonly BoxOption[]): void {
    this.items = options.map((option) => this.createItem(option));
    this.#select();
    this.refresh();
    // Has to follow refresh, which sees to it that the list exists.
    this.#list!.itemList.scrollToTop();
  }

  setChooseId(id: string | undefined): void {
    this.theChooseId = id;
    // The marks are set even with nofresh, so the owner's own redraw finds them right.
    this.#select();
    if (!this.nofresh) this.refresh();
  }

  refresh(): void {
    this.create().#list!.setListData(rowsOf(this.items, this.column, SPACE));
  }

  #select() {
    // Comparing each entry unmarks the old choice in the same pass; undefined leaves none marked.
    for (const item of this.items) item.widget = { ...item.widget, selected: item.id === this.theChooseId };
  }
}

registerSkinClass('BoxChooseWidget', BoxChooseWidget);
