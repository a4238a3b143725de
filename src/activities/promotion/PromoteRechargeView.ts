import { i18n, tr1 } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { claimState } from '../framework/rewards.ts';
import { PromotePageKind, type RechargeRow } from './PromoteModel.ts';
import { PromotePage } from './PromotePage.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { claim: 12, go: 413, progress: 745, daily: 22975, dailyText: 22976 } as const;
const PALE = '#E3D7BB';
const TABS = 688;

export interface PromoteRechargeView extends Skins.PromoteRechargeViewSkin {}

/** Awards for a recharge today, and for days with recharges of several amounts. */
@UIDef(['skins.PromoteRechargeViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class PromoteRechargeView extends PromotePage {
  readonly #model = PromoteViewModel.getInst();
  #list!: ListBind<CommRow>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 9 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    openTabs(this, this.tabView, this.#model.btnTabDatas, TABS);
    this.#model.recordRed(PromotePageKind.RECHARGE);
  }

  override close(): void {
    super.close();
    this.tabView.dispose();
  }

  @observer protected drawDaily(): void {
    const { initVo, isDailyRecharge, hasGetDailyReward } = this.#model;
    this.daily.data = {
      title: i18n(Text.daily), text: i18n(Text.dailyText), awards: initVo?.dr, state: claimState(isDailyRecharge, hasGetDailyReward),
      label: i18n(isDailyRecharge ? Text.claim : Text.go), onTap: () => this.#model.getDailyRecharge(),
    };
  }

  @observer protected drawRows(): void {
    const rows = this.#model.rechargeShowList.get(this.tabView.currentId ?? 0) ?? [];
    const sorted = rows.toSorted((a, b) => this.#model.getRechargeSort(a) - this.#model.getRechargeSort(b));
    this.#list.setListData(sorted.map((row) => this.#rowOf(row)));
  }

  @observer protected drawReds(): void {
    void this.tabView.dataList;
    for (const amount of this.#model.rechargeShowList.keys()) this.tabView.updateReddotTab(amount, this.#model.getRechargeRed(amount));
  }

  #rowOf(row: RechargeRow): CommRowData {
    const { n, g, d, r } = row;
    return {
      id: String(row.id), title: n, awards: r, flow: tr1(Text.progress, PALE, Math.min(d, this.#model.getRechargeShowDay(g)), d),
      state: claimState(this.#model.getRechargeCanGet(row), this.#model.getRechargeHasGet(row)),
      label: i18n(this.#model.getRechargeCanGet(row) ? Text.claim : Text.go),
      isEarly: this.#model.getRechargeNotFinish(row), onTap: () => this.#model.getContinuationReward(row),
    };
  }
}
