/*
 * Draws one day of the login rewards and sends its claim. The state from stateOf() decides the
 * button, the marks, the background and how the icon looks, and all of them are set anew with each
 * change of data. The view model gives the current day and takes the claim.
 */
import { Effects } from '../../core/clips/Effects.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { type DayRow, stateOf } from './loginRewards.ts';
import { LoginRewardsViewModel } from './LoginRewardsViewModel.ts';

const RING = { x: -14, y: -21, source: 'djtx_mc_raoquan' };
const GROUNDS: Record<number, string> = {
  [RewardState.NOTATTAIN]: 'com_bg_panel_light_png', [RewardState.NOTGET]: 'com_bg_panel_ready_png', [RewardState.HASGET]: 'com_bg_panel_dark_png',
};
const LARGE = { scaleX: 1.2, scaleY: 1.2, left: -5, top: -20 };

export interface LoginRewardsItem extends Skins.LoginRewardsItemSkin {}

/** A day of the login rewards. */
export class LoginRewardsItem extends ListRow<DayRow> {
  /** The last day's award is the greatest. */
  showLarge(): void {
    Object.assign(this.icon, LARGE);
    // The background is made transparent rather than removed: dataChanged() still sets its source,
    // and that doesn't bring it back.
    this.imgGround.alpha = 0;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpGet.taps = 'claim';
    // Reads the day at the tap, so the claim fits the data the row holds then.
    this.grpGet.addComponent(Click).trigger = () => LoginRewardsViewModel.getInst().getRewardReq(this.data.dayTimes);
    // it comes and goes with the button
    Object.assign(this.grpGet.addComponent(Effects), RING, { listener: () => true });
  }

  protected override dataChanged(): void {
    const { dayTimes, itemData: { k, v } } = this.data;
    const state = stateOf(this.data, LoginRewardsViewModel.getInst().daytime);
    const isReady = state === RewardState.NOTGET;
    const item = ItemConfig.getData(k);
    this.imgDayTimes.source = `dlsl_fonts_d${dayTimes}t_png`;
    this.grpGet.visible = isReady;
    this.imgHasget.visible = state === RewardState.HASGET;
    this.imgLock.visible = state === RewardState.NOTATTAIN;
    this.imgGround.source = GROUNDS[state];
    // Set in both directions, so that an icon dimmed for a claimed day is full again with other
    // data.
    this.icon.alpha = state === RewardState.HASGET ? 0.5 : 1;
    // `special` is kept only while the day can be claimed. It is changed on a copy, so the object
    // from ItemConfig keeps its value; an unknown item stays undefined.
    this.icon.updatData({ itemData: item && { ...item, special: isReady ? item.special : '' }, count: v, red: isReady });
  }
}
