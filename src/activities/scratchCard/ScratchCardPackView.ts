import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

export interface ScratchCardPackView extends Skins.ScratchCardPackViewSkin {}

/** Packs with cards. */
@UIDef(['skins.ScratchCardPackViewSkin', 'skins.CommRowSkin'])
export class ScratchCardPackView extends Fragment {
  readonly #model = ScratchCardViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateCountDown(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.#model.packShowList.map(({ id, n, lt, p, rw }) => (
      { title: n, awards: rw, ...offerRow(this.#model.getModel(), { pid: p, had: this.#model.getPackHasBuyCount(id), limit: lt }) }
    )));
  }
}
