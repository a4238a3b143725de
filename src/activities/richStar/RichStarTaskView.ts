import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import type { StarTask } from './RichStarModel.ts';
import { barWidth, RichStarRewardItem } from './RichStarRewardItem.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

/** Three small boxes along the bar, a large one at its end. */
const BOXES = [{ x: 77, y: 60 }, { x: 195, y: 60 }, { x: 313, y: 60 }, { x: 423, y: 3 }];

export interface RichStarTaskView extends Skins.RichStarTaskViewSkin {}

/** Daily tasks, and the boxes for all steps that the player has walked. */
@UIDef(['skins.RichStarTaskViewSkin', 'skins.RichStarRewardItemSkin', 'skins.CommRowSkin'])
export class RichStarTaskView extends EventListPage {
  protected override readonly model = user.activity.models[10047];
  readonly #shown = RichStarViewModel.getInst();
  readonly #boxes = BOXES.map((place) => Object.assign(new RichStarRewardItem(), place));

  override onCreateView(): void {
    super.onCreateView();
    for (const box of this.#boxes) this.grpBoxes.addChild(box);
  }

  protected override rows(): CommRowData[] {
    return this.#shown.getTaskShowList(true).map((task) => this.#rowOf(task));
  }

  @observer protected drawSteps(): void {
    const steps = this.#shown.taskRewardShowList;
    const walked = this.#shown.record?.mn ?? 0;
    this.countTxt.text = walked;
    this.grpBar.width = barWidth(walked, Number(steps.at(-1)?.value ?? 1));
    this.grpBar.visible = this.grpBar.width > 0;
    this.#boxes.forEach((box, place) => {
      box.visible = place < steps.length;
      if (box.visible) box.data = steps[place];
    });
  }

  #rowOf({ id, desc, rw, value, link }: StarTask): CommRowData {
    const { f, r, p = 0 } = this.#shown.getTaskDataVo(id);
    const sumPro = Number(value);
    const task = { id, des: desc, award: rw, state: claimState(Boolean(f), Boolean(r)), curPro: Math.min(Number(p), sumPro), sumPro, linkId: Number(link) };
    return untilEnd(this.#shown, { ...taskRow(task, () => {}), onTap: () => this.#shown.getTaskReward(id) });
  }
}
