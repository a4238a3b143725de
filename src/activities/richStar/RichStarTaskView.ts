import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow } from '../framework/rows.ts';
import { RichStarRewardItem } from './RichStarRewardItem.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

/** Three small boxes along the bar, a large one at its end. */
const BOXES = [{ x: 77, y: 60 }, { x: 195, y: 60 }, { x: 313, y: 60 }, { x: 423, y: 3 }];
const BAT_WIDTH = 468;
const BAR_END = 10;

/** How much of the bar is full. */
export const barWidth = (value: number, last: number) => Math.min(BAT_WIDTH, Math.max(0, (BAT_WIDTH * value) / last - BAR_END));

export interface RichStarTaskView extends Skins.RichStarTaskViewSkin {}

/** Daily tasks, and the boxes for all steps that the player has walked. */
@UIDef(['skins.RichStarTaskViewSkin', 'skins.RichStarRewardItemSkin', 'skins.CommRowSkin'])
export class RichStarTaskView extends Fragment {
  readonly #model = RichStarViewModel.getInst();
  readonly #boxes = BOXES.map((place) => Object.assign(new RichStarRewardItem(), place));
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    for (const box of this.#boxes) this.grpBoxes.addChild(box);
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected drawSteps(): void {
    const steps = this.#model.taskRewardShowList;
    const walked = this.#model.record?.mn ?? 0;
    this.countTxt.text = walked;
    this.grpBar.width = barWidth(walked, Number(steps.at(-1)?.value ?? 1));
    this.grpBar.visible = this.grpBar.width > 0;
    this.#boxes.forEach((box, place) => {
      box.visible = place < steps.length;
      if (box.visible) box.data = steps[place];
    });
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.#model.getTaskShowList(true).map(({ id, desc, rw, value, link }) => {
      const { f, r, p = 0 } = this.#model.getTaskDataVo(id);
      const task = { id, des: desc, award: rw, state: claimState(Boolean(f), Boolean(r)), curPro: Math.min(Number(p), Number(value)), sumPro: Number(value), linkId: Number(link) };
      return { ...taskRow(task, () => {}), onTap: () => this.#model.getTaskReward(id) };
    }));
  }
}
