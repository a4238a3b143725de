/*
 * Shows the daily tasks of an event as a list that is filled anew when the observed model changes.
 * `onCreateView` has to run before `drawTasks`, since it makes the list that the other fills with
 * the rows from `#rowOf`.
 */
import { RewardState } from '../../core/kinds/RewardState.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRow, CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { type EventTask, taskRow, untilEnd } from '../framework/rows.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';
import { phoneRow } from './phoneRow.ts';

/** The event itself: its tasks lead to its own first tab. */
const HERE = 4111;

/**
 * Merges with the class below, so that parts of the skin such as `grpList` have types without
 * being declared as fields.
 */
export interface AnnihilateDayTaskView extends Skins.AnnihilateDayTaskSkin {}

/** Daily tasks, which bring ammunition. */
@UIDef(['skins.AnnihilateDayTaskSkin', 'skins.CommRowSkin'])
export class AnnihilateDayTaskView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: phoneRow(), layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.#model.dayTaskDatas.map((task) => this.#rowOf(task)));
  }

  #rowOf(task: EventTask): CommRowData {
    const row = taskRow(task, this.#model.reqDayTaskAward);
    // A task that leads to this very event changes the tab instead of following its link. In the
    // state NOTGET the row keeps what `taskRow` gave it.
    return untilEnd(this.#model, task.linkId === HERE && task.state !== RewardState.NOTGET ? { ...row, onTap: () => this.#model.jumpToAnniTab() } : row);
  }
}
