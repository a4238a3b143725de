/*
 * Draws one tab of the shared window for the activity id in its row data. A tap only changes the
 * section in ActivityViewModel; the selected picture isn't set there but follows that section, so
 * it also changes when something else switches the page.
 */
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { follow } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { ActivityViewModel } from './ActivityViewModel.ts';

const DOT = { top: 0, right: 6 };

export interface ActivityItemRenderer extends Skins.ActivityItemRendererSkin {}

/** The tab of an activity in the shared window. */
export class ActivityItemRenderer extends ListRow<number> {
  #stop: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.taps = 'tab';
    this.addComponent(Click).trigger = () => ActivityViewModel.getInst().changeSection(this.data);
    Object.assign(this.addComponent(Reddot), DOT);
  }

  protected override dataChanged(): void {
    const { data } = this;
    const model = user.activity.models[data]!;
    this.getComponent(Reddot)!.listener = () => model.reddot();
    const { ic, n } = model.data?.actTemp ?? {};
    this.iconDisplay.source = ic;
    this.labName.text = ic ? '' : n;
    // The row can be given another id; without this the earlier follower would go on setting
    // `tabImg` for the old one.
    this.#stop?.();
    this.#stop = follow(() => {
      this.tabImg.visible = ActivityViewModel.getInst().section === data;
    });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }
}
