import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { showMecha } from './MechaInheritShowView.ts';
import type { MechaVo } from './MechaModel.ts';
import { MechaViewModel } from './MechaViewModel.ts';


const NONE = 22908;

export interface MechaSelectView extends Skins.MechaSelectViewSkin {}

/** The mechas that can give talents, or receive them. */
@UIDef(['skins.MechaSelectViewSkin', 'skins.MechaSelectItemSkin'], 'UI_Popup_Top')
export class MechaSelectView extends PopupView {
  #slot = 0;
  #list!: ListBind<MechaSelectItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: MechaSelectItem, renderSkin: 'skins.MechaSelectItemSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 4, gapH: 44, gapV: 20 }),
    }, (mecha: MechaVo) => {
      MechaViewModel.getInst().setInheritSelect(mecha, this.#slot);
      this.closeWidget();
    });
  }

  override open(slot: number): void {
    super.open();
    this.#slot = slot;
    const mechas = MechaViewModel.getInst().inheritViewLists;
    this.#list.setListData(mechas);
    if (mechas.length) this.hint.hide();
    else this.hint.show(i18n(NONE));
    this.#list.itemList.scrollToTop();
  }
}

interface MechaSelectItem extends Skins.MechaSelectItemSkin {}

class MechaSelectItem extends ListRow<MechaVo | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    showMecha(this.grpIcon, this.data);
  }
}
