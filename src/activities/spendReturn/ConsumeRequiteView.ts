import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { ConsumeRequiteViewModel } from './ConsumeRequiteViewModel.ts';

const Text = { claim: 12, closed: 1630, notYet: 8181 } as const;
const SECOND = 1000;

export interface ConsumeRequiteView extends Skins.ConsumeRequiteViewSkin {}

/** What spending gives back, step by step. */
@UIDef(['skins.ConsumeRequiteViewSkin', 'skins.CommRowSkin'])
export class ConsumeRequiteView extends Fragment {
  readonly #viewModel = ConsumeRequiteViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  @observer protected drawRows(): void {
    const { hadConsume } = this.#viewModel.getModel();
    this.#list.setListData(this.#viewModel.consumeRequiteDatas.map(({ confData: { index, num, desc, rewards }, state }): CommRowData => {
      const isReady = state === RewardState.NOTGET;
      return {
        title: desc, progress: [Math.min(hadConsume, num), num], awards: rewards, state, label: i18n(isReady ? Text.claim : Text.closed),
        onTap: () => (isReady ? this.#viewModel.reqRece(index) : ToastUtils.show(Text.notYet)),
      };
    }));
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#viewModel.getModel().remainCountdown * SECOND);
  }
}
