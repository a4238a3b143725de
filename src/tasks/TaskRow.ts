import { i18n } from '../core/i18n.ts';
import { RewardState } from '../core/kinds/RewardState.ts';
import { ListRow } from '../engine/components/ListRow.ts';
import type { TextFlow } from '../engine/text/markup.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { isWayOpen } from '../core/route.ts';
import { UIUtils } from '../ui/UIUtils.ts';

const CLAIM = 12;
const BAR = { full: 'com_bar_green_png', open: 'com_bar_amber_png', left: 128, right: 322, gap: 12 };

interface Shown {
  icon: string;
  text: TextFlow;
  progress: [value: number, target: number];
  awards: readonly AwardEntry[];
  state: number;
  /** On the button that leads to where the task is done. */
  way: string;
  /** The place that the button leads to. */
  link?: number;
}

export interface TaskRow<T> extends ListRow<T>, Skins.TaskListItemSkin {}

/** A row of tasks, of whatever system. */
export abstract class TaskRow<T> extends ListRow<T> {
  constructor() {
    super();
    this.skinName = 'skins.TaskListItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.getBtn.label = i18n(CLAIM);
    this.getBtn.onclick = () => this.claim();
    this.getBtn.taps = 'claim';
  }

  protected abstract claim(): unknown;

  protected show({ icon, text, progress: [value, target], awards, state, way, link }: Shown): void {
    const isOpen = state === RewardState.NOTATTAIN;
    this.taskIconImg.source = icon;
    this.taskDeslab.textFlow = text;
    // beside the progress in the second line
    const left = this.taskDeslab.x + (this.taskDeslab.lines[1]?.width ?? 0) + BAR.gap;
    this.bar.x = Math.max(BAR.left, left);
    this.bar.width = BAR.right - this.bar.x;
    this.bar.fullImg = isOpen ? BAR.open : BAR.full;
    this.bar.setProgressValue(Math.min(value, target), target);
    this.commIcon.showAwards(awards);
    this.panel.showState(state);
    this.skinState = isOpen ? 'go' : 'claim';
    this.goToBtn.visible = isOpen;
    this.goToBtn.label = way;
    // a tap says what opens it
    UIUtils.setGrayFilter(this.goToBtn, isOpen && !isWayOpen(link));
    this.getBtn.visible = this.redImg.visible = state === RewardState.NOTGET;
  }
}
