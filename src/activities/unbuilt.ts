import type { Routes } from '../core/Feature.ts';
import { BuildGiftTab, JigsawSlot } from '../core/kinds/featureKinds.ts';
import { closeView } from '../core/views.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { EntranceFacade } from '../home/ActivityIcon.ts';
import type { EntranceRow } from '../home/ActivityIconLayout.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class ActivityModel extends Unbuilt {
  readonly models = new Map<number, { reddot: boolean }>();
  isActBanned(_id: number) {
    return true;
  }
}
class FirstLoginAwardModel extends Unbuilt {}
class BackModel extends Unbuilt {
  update(_ms: number) {}
}
class MonopolyModel extends Unbuilt {}
class LuckyDrawModel extends Unbuilt {}
class HeroGashaponModel extends Unbuilt {}

/** Which activities there are, and how they are built. */
const activityConfig = { initActivityConfig() {}, facades: new Map<number, EntranceFacade>() };
const activityViewModel = {
  availaActFacade: [] as EntranceRow[],
  getActivityList: (): { id: number }[] => [],
  getUnityActivities: (_entrance: number): { id: number }[] => [],
  getEnterIconTime: (_entrance: number) => 0,
};
const activityManager = { openActivity: tellUnbuilt, enterActivity: tellUnbuilt };
const backViewModel = {
  isOpenBackAct: false, isShowBackRed: false, openBackView: tellUnbuilt, showBakcViewPop() {},
};
const combineSignViewModel = { isUnLock() {} };
const heroGashaponViewModel = { isShowGashaponRed: false };
const onlineGiftViewModel = { isShow: false, red: false };
const scratchCardViewModel = { openScratchCardView: tellUnbuilt };
const pirateTreasureViewModel = { openPirateTreasureView: tellUnbuilt, judePopPirateTreasure() {} };
const jigsawViewModel = { openView: tellUnbuilt };
const buildGiftViewModel = { openView: tellUnbuilt };
const matrixViewModel = { openView: tellUnbuilt };
const richStarViewModel = { openRichStarView: tellUnbuilt };
const wxShareGiftViewModel = { activityId: 10022 };

const PirateTreasureTab = { TREASURE: 1, PACK: 3 };
const MatrixPage = { MATRIX_PAGE3: 2 };
const SCRATCH_CARDS = 2;
/** Places that are activities. */
const ACTIVITIES: Readonly<Record<number, number>> = {
  4106: 10007, 4107: 10001, 4108: 10012, 4109: 10006, 4110: 10015, 4111: 10021, 4112: 10016, 4113: 10028, 4114: 10029,
  4115: 10037, 4301: 10014, 6301: 10041, 6801: 10052, 6802: 10050, 6803: 10053, 6804: 10049, 6901: 10044, 6902: 10043,
  6903: 10046, 6904: 10042, 6905: 10045, 7001: 10055, 7002: 10056, 7003: 10057, 7004: 10058, 7005: 10059, 7006: 10060,
};

function openActivity(id: number | string) {
  closeView('ActivityView');
  services.activity.openActivity(Number(id));
}

export const stores = {
  activity: ActivityModel,
  firstLoginAward: FirstLoginAwardModel,
  back: BackModel,
  monopoly: MonopolyModel,
  luckyDraw: LuckyDrawModel,
  heroGashapon: HeroGashaponModel,
};
export const offers = {
  activity: () => activityManager,
  activityConfig: () => activityConfig,
  back: () => backViewModel,
  activityView: () => activityViewModel,
  combineSign: () => combineSignViewModel,
  heroGashapon: () => heroGashaponViewModel,
  onlineGift: () => onlineGiftViewModel,
  shareGift: () => wxShareGiftViewModel,
  jigsaw: () => jigsawViewModel,
  matrix: () => matrixViewModel,
  pirateTreasure: () => pirateTreasureViewModel,
  richStar: () => richStarViewModel,
  scratchCard: () => scratchCardViewModel,
  buildGift: () => buildGiftViewModel,
};
export const views = {
  ActivityView: notBuilt,
  GrowthTrialsView: notBuilt,
  MysterySupplyView: notBuilt,
  OnlineGiftView: notBuilt,
  OpenSeverBuffView: notBuilt,
  PromoteDrawView: notBuilt,
  PromoteRechargeView: notBuilt,
  PromoteSignView: notBuilt,
  PromoteSingleView: notBuilt,
};
export const atOpening = {
  56: () => user.luckyDraw,
  58: () => user.monopoly,
};
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(ACTIVITIES).map(([id, activity]) => [id, () => route(20018, activity)])),
  6001: () => services.scratchCard.openScratchCardView(SCRATCH_CARDS),
  6101: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.PACK),
  6102: () => services.pirateTreasure.openPirateTreasureView(PirateTreasureTab.TREASURE),
  6201: () => services.jigsaw.openView(JigsawSlot.JIGSAW4),
  6401: () => services.buildGift.openView(BuildGiftTab.PRAY),
  6402: () => services.buildGift.openView(BuildGiftTab.PACK),
  6501: () => services.matrix.openView(),
  6503: () => services.matrix.openView(MatrixPage.MATRIX_PAGE3),
  6601: () => services.back.openBackView(),
  6701: () => services.richStar.openRichStarView(),
  7101: 'GrowthTrialsView',
  7201: 'MysterySupplyView',
  8001: 'PromoteSignView',
  8002: 'PromoteRechargeView',
  8003: 'PromoteSingleView',
  8004: 'PromoteDrawView',
  20018: openActivity,
  20019: (entrance) => services.activity.enterActivity(Number(entrance)),
};
