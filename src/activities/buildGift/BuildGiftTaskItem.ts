import { htmlParser } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { type CommRowData, drawRowButton } from '../../ui/screen/CommRow.ts';

const BAR = { ready: 'com_bar_green_png', plain: 'com_bar_amber_png' };

export interface BuildGiftTaskItem extends Skins.BuildGiftTaskItemSkin {}

/** A task as a card: three stand side by side. */
export class BuildGiftTaskItem extends ListRow<CommRowData | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.BuildGiftTaskItemSkin';
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { title, awards, state, progress: [value, most] = [0, 1] } = data;
    this.labDes.textFlow = htmlParser(title);
    this.awards.showAwards(awards);
    this.bar.fullImg = value >= most ? BAR.ready : BAR.plain;
    this.bar.setProgressValue(Math.min(value, most), most);
    this.panel.showState(state);
    this.skinState = state === RewardState.NOTATTAIN ? 'go' : 'claim';
    drawRowButton(this.btn, data);
  }
}
