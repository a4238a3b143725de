/*
 * Lists legions page by page and lets the player apply to one or go on to found their own. Opening
 * asks LegionViewModel for the first page, reaching the end of the list asks for the next, and the
 * observer passes the view model's rows to the list. The rows share their common parts with other
 * lists through showLegion and add the flag and the state of the application.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../flag/LegionFlag.ts';
import { LegionUtils } from '../LegionUtils.ts';
import { type LegionJoinRowData, LegionViewModel } from '../LegionViewModel.ts';
import { showLegion } from './legionRow.ts';

const Text = { empty: 1297, found: 1301, hint: 1309, applied: 1310, apply: 1311, full: 1548 } as const;
const GAP = 5;

export interface LegionJoinView extends Skins.LegionJoinSkin {}

/** Where a player without a legion finds one, or founds one. */
@UIDef(['skins.LegionJoinSkin', 'skins.LegionJoinItemRendererSkin', 'skins.LegionFlagSkin'], Layer.UI_Main_Top)
export class LegionJoinView extends PopupView {
  readonly #legion = LegionViewModel.getInst();
  #list!: ListBind<LegionJoinItemRenderer>;

  protected override init(): void {
    this.labHint.text = i18n(Text.hint);
    this.labEmpty.text = i18n(Text.empty);
    Object.assign(this.btnCreate, { label: i18n(Text.found), onclick: () => openView('LegionCreateView') });
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionJoinItemRenderer, renderSkin: 'skins.LegionJoinItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }), waits: true, nothing: [this.grpEmpty],
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    // Set while the view is open and removed in close, so a closed list asks for no more pages.
    this.#list.itemList.setListChangeEndCallback(() => this.#legion.loadNextPage());
    this.#legion.loadFirstPage();
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.#list.itemList.setListChangeEndCallback(undefined);
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#legion.joinItemDatas);
  }
}

interface LegionJoinItemRenderer extends Skins.LegionJoinItemRendererSkin {}

class LegionJoinItemRenderer extends ListRow<LegionJoinRowData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labApplied.textFlow = tr2(i18n(Text.applied));
    // The row's data is read at the time of the tap, as the row may have been given another legion
    // since it was created.
    this.btnApply.onclick = () => LegionViewModel.getInst().applyJoin(this.data);
  }

  protected override dataChanged(): void {
    const { data } = this;
    showLegion(this, data);
    this.flag.updateData(LegionUtils.getFlagData(data.vo.pf));
    // Full means exactly at the limit, for example 30 of 30. Where the player has applied, the
    // button is hidden and its label does not matter.
    const isFull = data.vo.mss === data.memberLimit;
    this.labApplied.visible = data.isApply;
    this.btnApply.visible = !data.isApply;
    this.btnApply.label = i18n(isFull ? Text.full : Text.apply);
    // a tap on a grey one tells why
    UIUtils.setGrayFilter(this.btnApply, isFull);
  }
}
