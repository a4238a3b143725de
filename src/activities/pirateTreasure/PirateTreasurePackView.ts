import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

export interface PirateTreasurePackView extends Skins.PirateTreasurePackSkin {}

/** Packs with shovels: free, for items, for money. */
@UIDef(['skins.PirateTreasurePackSkin', 'skins.CommRowSkin'])
export class PirateTreasurePackView extends Fragment {
  readonly #model = PirateTreasureViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 4 }), arrowShow: true });
  }

  @observer protected updateData(): void {
    this.#list.setListData(this.#model.packDatas.map((pack) => this.#rowOf(pack)));
  }

  @observer protected updateRemaT(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #rowOf({ confData, isLimit, remaNum }: PirateTreasureViewModel['packDatas'][number]): CommRowData {
    const { n, vd, t, pid, ic, rw } = confData;
    const model = this.#model.getModel();
    const offer = offerRow(model, { pid, cost: ic?.[0], had: isLimit ? t - remaNum : 0, limit: isLimit ? t : 0 });
    const isOnSale = remaNum > 0 && !model.isClose;
    return {
      title: n, tag: vd, awards: this.#model.getPackReward(rw), ...offer,
      onTap: () => (isOnSale ? this.#model.reqReceOrCost(confData) : offer.onTap()),
    };
  }
}
