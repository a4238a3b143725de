/*
 * Lists the tasks with progress and rewards. The view model gives the tasks and the player's state
 * for each; #rowOf() joins the two and lets taskRow() build the row.
 */
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow } from '../framework/rows.ts';
import type { MatrixTask } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

export interface MatrixTaskView extends Skins.MatrixTaskViewSkin {}

/** What brings passes for the map. */
@UIDef(['skins.MatrixTaskViewSkin', 'skins.CommRowSkin'])
export class MatrixTaskView extends EventListPage {
  protected override readonly model = user.activity.models[10039];
  readonly #shown = MatrixViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#shown.getTaskShowList(true).map((task) => this.#rowOf(task));
  }

  #rowOf({ id, desc, rw, value, link }: MatrixTask): CommRowData {
    // A task without a record yet counts as neither finished nor claimed, with progress 0.
    const { f, r, p = 0 } = this.#shown.getTaskDataVo(id) ?? {};
    const sumPro = Number(value);
    // Progress is capped at the goal: 12 of 10 is shown as 10 of 10.
    const row = taskRow({
      id, des: desc, award: rw, state: claimState(f === 1, r === 1), curPro: Math.min(Number(p), sumPro), sumPro, linkId: Number(link),
    }, this.#shown.getTaskReward, this.model.isClose);
    // An unfinished task without a link has nowhere to lead, so its row loses the tap while the
    // event runs.
    return this.model.isClose || f === 1 || link ? row : { ...row, onTap: undefined };
  }
}
