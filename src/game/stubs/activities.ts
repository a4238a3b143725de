/*
 * Gives the activity features neutral answers: lists are empty, red dots are off, and opening a
 * screen calls tellUnbuilt. The model classes become stores of the player's data through
 * stores.ts, while the plain objects reach callers through services.ts.
 */
import type { EntranceFacade } from '../../home/ActivityIcon.ts';
import type { EntranceRow } from '../../home/ActivityIconLayout.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ActivityModel extends Unbuilt {
  /**
   * Starts empty, so a lookup such as models.get(7) gives undefined and callers must allow for
   * that before they read `reddot`.
   */
  readonly models = new Map<number, { reddot: boolean }>();
  /**
   * The id plays no part: each activity counts as banned, which agrees with the empty lists
   * further down.
   */
  isActBanned(_id: number) {
    return true;
  }
}
export class FirstLoginAwardModel extends Unbuilt {}
export class BackModel extends Unbuilt {
  update(_ms: number) {}
}
export class MonopolyModel extends Unbuilt {}
export class LuckyDrawModel extends Unbuilt {}
export class HeroGashaponModel extends Unbuilt {}

/** Which activities there are, and how they are built. */
export const activityConfig = { initActivityConfig() {}, facades: new Map<number, EntranceFacade>() };
export const activityViewModel = {
  availaActFacade: [] as EntranceRow[],
  // Makes a new array on each call, so a caller may change the result without affecting the next
  // one. availaActFacade above is a single shared array instead.
  getActivityList: (): { id: number }[] => [],
  getUnityActivities: (_entrance: number): { id: number }[] => [],
  getEnterIconTime: (_entrance: number) => 0,
};
/**
 * Both names hold the same function, so opening and entering an activity end in the same way.
 */
export const activityManager = { openActivity: tellUnbuilt, enterActivity: tellUnbuilt };
export const backViewModel = {
  isOpenBackAct: false, isShowBackRed: false, openBackView: tellUnbuilt, showBakcViewPop() {},
};
export const combineSignViewModel = { isUnLock() {} };
export const heroGashaponViewModel = { isShowGashaponRed: false };
export const onlineGiftViewModel = { isShow: false, red: false };
export const scratchCardViewModel = { openScratchCardView: tellUnbuilt };
export const pirateTreasureViewModel = { openPirateTreasureView: tellUnbuilt, judePopPirateTreasure() {} };
export const jigsawViewModel = { openView: tellUnbuilt };
export const buildGiftViewModel = { openView: tellUnbuilt };
export const matrixViewModel = { openView: tellUnbuilt };
export const richStarViewModel = { openRichStarView: tellUnbuilt };
export const wxShareGiftViewModel = { activityId: 10022 };
