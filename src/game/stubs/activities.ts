import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ActivityModel extends Unbuilt {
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
export const activityConfig = { initActivityConfig() {} };
export const activityManager = { openActivity: tellUnbuilt, enterActivity: tellUnbuilt };
export const backViewModel = { openBackView: tellUnbuilt };
export const scratchCardViewModel = { openScratchCardView: tellUnbuilt };
export const pirateTreasureViewModel = { openPirateTreasureView: tellUnbuilt };
export const jigsawViewModel = { openView: tellUnbuilt };
export const buildGiftViewModel = { openView: tellUnbuilt };
export const matrixViewModel = { openView: tellUnbuilt };
export const richStarViewModel = { openRichStarView: tellUnbuilt };
