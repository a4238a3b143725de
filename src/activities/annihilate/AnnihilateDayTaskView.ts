import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { DayTaskData } from './AnnihilateDysmorModel.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

const Text = { claim: 12, go: 413 } as const;
/** The event itself: its tasks lead to its own first tab. */
const HERE = 4111;

export interface AnnihilateDayTaskView extends Skins.AnnihilateDayTaskSkin {}

/** Daily tasks, which bring ammunition. */
@UIDef(['skins.AnnihilateDayTaskSkin', 'skins.CommRowSkin'])
export class AnnihilateDayTaskView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.#model.dayTaskDatas.map((task) => this.#rowOf(task)));
  }

  #rowOf({ id, des, award, state, curPro, sumPro, linkId }: DayTaskData): CommRowData {
    const isReady = state === RewardState.NOTGET;
    const go = () => (linkId === HERE ? this.#model.jumpToAnniTab() : route(linkId));
    return {
      title: des, progress: [curPro, sumPro], awards: award, state, label: i18n(isReady ? Text.claim : Text.go),
      onTap: () => (isReady ? this.#model.reqDayTaskAward(id) : go()),
    };
  }
}
