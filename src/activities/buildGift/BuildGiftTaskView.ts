import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import { type EventTask, taskRow } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { BuildGiftTaskItem } from './BuildGiftTaskItem.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

const Text = { all: 353, over: 7093 } as const;

export interface BuildGiftTaskView extends Skins.BuildGiftTaskViewSkin {}

/** What brings drawings. One button claims all that waits. */
@UIDef(['skins.BuildGiftTaskViewSkin', 'skins.BuildGiftTaskItemSkin'])
export class BuildGiftTaskView extends Fragment {
  readonly #model = BuildGiftViewModel.getInst();
  #list!: ListBind<BuildGiftTaskItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: BuildGiftTaskItem, layout: shelves(), tileDist: 1, arrowShow: true });
    const ask = () => this.#model.reqOneKeyTaskAward();
    claimsAll(this.btnOneKeyRece, { waits: () => this.#model.taskReds, claim: ask, otherwise: () => this.#model.isOver() });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.#model.taskDatas.map((task) => this.#rowOf(task)));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawButton(): void {
    this.btnOneKeyRece.showLabel(i18n(this.#model.isClose ? Text.over : Text.all));
  }

  /** What leads nowhere has no button until it is done. */
  #rowOf(task: EventTask): CommRowData {
    if (task.state === RewardState.NOTATTAIN && !task.linkId) return { ...taskRow(task, () => {}), label: '' };
    return taskRow(task, (id) => this.#model.reqTaskAward(id), this.#model.isClose);
  }
}
