/*
 * Lists the tasks of the event as rows and draws the step boxes for the distance walked. Both take
 * their data from the shared view model, and a tap on a row goes back to it: it claims the reward,
 * leads to the task's place or says that the task is unfinished.
 */
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import { showBoxes } from '../framework/stepBoxes.ts';
import type { StarTask } from './RichStarModel.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

export interface RichStarTaskView extends Skins.RichStarTaskViewSkin {}

/** Daily tasks, and the boxes for all steps that the player has walked. */
@UIDef(['skins.RichStarTaskViewSkin', 'skins.CommRowSkin'])
export class RichStarTaskView extends EventListPage {
  protected override readonly model = user.activity.models[10047];
  readonly #shown = RichStarViewModel.getInst();

  protected override rows(): CommRowData[] {
    // Sorted by id with an offset: claimable task 7 counts as -9993 and claimed task 2 as 1002, so
    // they frame the open ones.
    return this.#shown.getTaskShowList(true).map((task) => this.#rowOf(task));
  }

  @observer protected drawSteps(): void {
    const walked = this.#shown.record?.mn ?? 0;
    this.countTxt.text = String(walked);
    showBoxes(this.page, walked, this.#shown.taskRewardShowList);
  }

  #rowOf({ id, desc, rw, value, link }: StarTask): CommRowData {
    const { f, r, p = 0 } = this.#shown.getTaskDataVo(id);
    const sumPro = Number(value);
    // Progress is capped at the goal: 12 of 10 shows as 10 of 10. A task without an entry in the
    // record counts as 0, neither finished nor claimed.
    const task = { id, des: desc, award: rw, state: claimState(Boolean(f), Boolean(r)), curPro: Math.min(Number(p), sumPro), sumPro, linkId: Number(link) };
    // onTap stands after the spread so that it wins over one from taskRow; the empty callback is
    // just a filler.
    return untilEnd(this.#shown, { ...taskRow(task, () => {}), onTap: () => this.#shown.getTaskReward(id) });
  }
}
