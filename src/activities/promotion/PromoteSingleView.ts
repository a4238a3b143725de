import { i18n, tr1 } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { claimState } from '../framework/rewards.ts';
import { PromotePageKind, type SingleRow } from './PromoteModel.ts';
import { PromotePage } from './PromotePage.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { claim: 12, go: 413, unlimited: 560, progress: 745, left: 22979 } as const;
const PALE = '#E3D7BB';

export interface PromoteSingleView extends Skins.PromoteSingleViewSkin {}

/** Awards for single purchases of some size. */
@UIDef(['skins.PromoteSingleViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class PromoteSingleView extends PromotePage {
  readonly #model = PromoteViewModel.getInst();
  #list!: ListBind<CommRow>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 12 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    this.#model.recordRed(PromotePageKind.SINGLE);
  }

  @observer protected drawRows(): void {
    this.#list.setListData(this.#model.getSingleShowList(true).map((row) => this.#rowOf(row)));
  }

  #rowOf(row: SingleRow): CommRowData {
    const { id, n, num, r } = row;
    const isReady = this.#model.getSingleLessTimes(row) > 0;
    const left = num - this.#model.getSingleHasGetTimes(id);
    return {
      title: n, awards: r, flow: num < 0 ? tr1(Text.unlimited) : tr1(Text.left, i18n(Text.progress, PALE, left, num)),
      state: claimState(isReady, this.#model.isSingleOver(row)),
      label: i18n(isReady ? Text.claim : Text.go), onTap: () => this.#model.getSingleReward(row),
    };
  }
}
