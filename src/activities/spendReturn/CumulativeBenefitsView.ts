import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { type BenefitRow, CumulativeBenefitsViewModel } from './CumulativeBenefitsViewModel.ts';

const Text = { claim: 12, closed: 1630, over: 3528, worth: 8285, notYet: 8631 } as const;
const SECOND = 1000;

export interface CumulativeBenefitsView extends Skins.CumulativeBenefitsViewSkin {}

/** Awards for all that was recharged, the largest last. */
@UIDef(['skins.CumulativeBenefitsViewSkin', 'skins.CommRowSkin'])
export class CumulativeBenefitsView extends Fragment {
  readonly #viewModel = CumulativeBenefitsViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  @observer protected drawRows(): void {
    const { dataVo, CumulativeBenefitsDatas: rows } = this.#viewModel;
    this.#list.setListData(rows.map((row): CommRowData => ({
      title: i18n(Text.worth, row.ds), progress: [Math.min(row.n, dataVo!.n), row.n], awards: row.award, state: row.state,
      label: i18n(row.hasFin ? Text.claim : Text.closed), onTap: () => this.#claim(row),
    })));
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#viewModel.getModel().remainCountdown * SECOND);
  }

  #claim({ idx, hasFin }: BenefitRow): void {
    if (this.#viewModel.isClose) ToastUtils.show(Text.over);
    else if (hasFin) this.#viewModel.reqRece(idx);
    else ToastUtils.show(Text.notYet);
  }
}
