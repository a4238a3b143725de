import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';

const Text = { claim: 12, go: 413, claimed: 8151 } as const;

export interface RechargeRebateView extends Skins.RechargeRebateViewSkin {}

/** Rewards for what was recharged, the next one first. */
@UIDef(['skins.RechargeRebateViewSkin', 'skins.CommRowSkin'])
export class RechargeRebateView extends Fragment {
  readonly #model = user.activity.models[10028];
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.page.showScene(this.#model.data?.actTemp?.bn);
    this.#list = this.grpList.addComponent(ListBind).initialize(
      { render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true },
      ({ state }: CommRowData) => state === RewardState.HASGET && ToastUtils.show(Text.claimed),
    );
  }

  @observer protected drawTiers(): void {
    const { hadRecharge, rechargeRebateDatas } = this.#model;
    this.#list.setListData(rechargeRebateDatas.map(({ dec, num, rw, idx, l, state }) => {
      const isReady = state === RewardState.NOTGET;
      return untilEnd(this.#model, {
        title: dec, progress: [Math.min(hadRecharge, num), num], awards: rw, state, label: i18n(isReady ? Text.claim : Text.go),
        onTap: () => (isReady ? this.claim(idx) : route(l)),
      });
    }));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model);
  }

  @UIUtils.limiter(200) claim(index: number): Promise<void> {
    return this.#model.reqRece(index);
  }
}
