/*
 * Draws one day of the festival login: its award, its number and whether it can be claimed. The
 * list row's data gives the day, the view model gives the current day, and stateOf() makes the
 * state from both. A tap on the button goes back to the view model as a request for that day.
 */
import { Effects } from '../../core/clips/Effects.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { FestivalLoginViewModel } from './FestivalLoginViewModel.ts';
import { type DayRow, stateOf } from './loginRewards.ts';

const RING = { x: -14, y: 30, source: 'djtx_mc_raoquan' };

export interface FestivalLoginItem extends Skins.FestivalLoginItemSkin {}

/** A day of the festival. */
export class FestivalLoginItem extends ListRow<DayRow> {
  constructor() {
    super();
    this.skinName = 'skins.FestivalLoginItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpGet.taps = 'claim';
    // The day is read at the tap and not when the row is built, so the handler stays right when
    // the row gets other data.
    this.grpGet.addComponent(Click).trigger = () => FestivalLoginViewModel.getInst().getRewardReq(this.data.dayTimes);
    // it comes and goes with the button
    Object.assign(this.grpGet.addComponent(Effects), RING, { listener: () => true });
  }

  protected override dataChanged(): void {
    const { dayTimes, itemData: { k, v } } = this.data;
    const state = stateOf(this.data, FestivalLoginViewModel.getInst().daytime);
    this.labDesc.source = `xchj_fonts_d${dayTimes}t_png`;
    this.grpGet.visible = this.BorderImg.visible = state === RewardState.NOTGET;
    this.imgHasget.visible = state === RewardState.HASGET;
    this.imgLock.visible = state === RewardState.NOTATTAIN;
    // The filter is set for every state and not just for claimed days, so a row that gets new data
    // also loses its grey again.
    for (const part of [this.AllImg, this.icon, this.labDesc]) UIUtils.setGrayFilter(part, state === RewardState.HASGET);
    this.icon.updatData({ itemData: ItemConfig.getData(k), count: v });
  }
}
