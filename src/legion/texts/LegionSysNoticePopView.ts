/*
 * Offers prepared notices with a tick at the chosen one, and saves the choice. The choice is kept
 * by LegionViewModel and not by the rows: a tap sends the row's text to selectNotice, the observer
 * hands the list its options again, and each row sets its tick from isSelect. Saving therefore
 * passes no text along.
 */
import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { type LegionNoticeOption, LegionViewModel } from '../LegionViewModel.ts';

const SAVE = 1329;
const GAP = 8;

export interface LegionSysNoticePopView extends Skins.LegionSysNoticePopSkin {}

/** One of some prepared notices: young legions choose from them. */
@UIDef(['skins.LegionSysNoticePopSkin', 'skins.LegionSysNoticeItemRendererSkin'], Layer.UI_Popup_Top)
export class LegionSysNoticePopView extends PopupView {
  readonly #legion = LegionViewModel.getInst();
  #list!: ListBind<LegionSysNoticeItemRenderer>;

  protected override init(): void {
    Object.assign(this.btnSave, { label: i18n(SAVE), onclick: () => this.#legion.editNotice(true) });
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionSysNoticeItemRenderer, renderSkin: 'skins.LegionSysNoticeItemRendererSkin', layout: new VerticalLayout({ gap: GAP }),
    });
  }

  override open(): void {
    super.open();
    // The view model is shared and outlasts the window, so a choice from an earlier visit has to
    // be reset at each opening.
    this.#legion.selectNotice('');
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#legion.selectSysNoticeDatas);
  }
}

interface LegionSysNoticeItemRenderer extends Skins.LegionSysNoticeItemRendererSkin {}

class LegionSysNoticeItemRenderer extends ListRow<LegionNoticeOption> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The data is read at the tap and not when the row is made, so a row that has since been given
    // another notice sends the one it shows now.
    this.addComponent(Click).trigger = () => LegionViewModel.getInst().selectNotice(this.data.desc);
  }

  protected override dataChanged(): void {
    const { desc, isSelect } = this.data;
    this.labDesc.text = desc;
    this.imgTick.visible = isSelect;
  }
}
