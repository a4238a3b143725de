/*
 * Draws one mission with its text, progress, prizes and button. Whether it is finished decides
 * between claiming the prize and going to where the mission is done.
 */
import { htmlParser, i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { drawRowButton } from '../../ui/screen/CommRow.ts';
import { claimState } from '../framework/rewards.ts';
import { untilEnd } from '../framework/rows.ts';
import { BuildPlanViewModel, type MissionEntry } from './BuildPlanViewModel.ts';

const BAR = { ready: 'com_bar_green_png', plain: 'com_bar_amber_png' };
const Text = { claim: 12, go: 413 } as const;

export interface BuildPlanTaskItem extends Skins.BuildPlanTaskItemSkin {}

/** What a chain of missions asks for now, and what it gives. */
export class BuildPlanTaskItem extends ListRow<MissionEntry | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.BuildPlanTaskItemSkin';
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { desc, reward, nowValue, targetValue, finish, hasGet, okCallBack, linkCallBack } = data;
    // Only the state knows of a prize already claimed. Bar, skin state, label and tap go by finish
    // alone, so they have to change together.
    const state = claimState(finish, hasGet);
    this.descTxt.textFlow = htmlParser(desc);
    this.bar.fullImg = finish ? BAR.ready : BAR.plain;
    this.bar.setProgressValue(nowValue, targetValue);
    this.awards.showAwards(reward);
    this.panel.showState(state);
    this.skinState = finish ? 'claim' : 'go';
    // The row passes through untilEnd with the view model, which ties the button to the end of the
    // activity.
    drawRowButton(this.btn, untilEnd(BuildPlanViewModel.getInst(), {
      title: desc, state, label: i18n(finish ? Text.claim : Text.go), onTap: finish ? okCallBack : linkCallBack,
    }));
  }
}
