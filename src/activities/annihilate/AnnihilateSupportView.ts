import { htmlParser, i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRow, CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import type { SupplyData } from './AnnihilateDysmorModel.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';
import { phoneRow } from './phoneRow.ts';

const Text = { name: 7812, left: 2805 } as const;
const LEFT = '#F2ECD6';

export interface AnnihilateSupportView extends Skins.AnnihilateSupportSkin {}

/** Packs of ammunition, for money or gift coins. */
@UIDef(['skins.AnnihilateSupportSkin', 'skins.CommRowSkin'])
export class AnnihilateSupportView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: phoneRow(), layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#model.setOnceSupplyRed();
  }

  @observer protected drawPacks(): void {
    this.#list.setListData(this.#model.supplyDatas.map((pack) => this.#rowOf(pack)));
  }

  #rowOf({ confData: { d, n, r, pid, lm }, isLimit, remaNum }: SupplyData): CommRowData {
    return {
      title: i18n(Text.name, d), awards: r, ...offerRow(this.#model.getModel(), { pid, limit: lm, had: lm - remaNum }),
      flow: htmlParser(isLimit && remaNum > 0 ? `${n}　${i18n(Text.left, LEFT, remaNum, lm)}` : n),
    };
  }
}
