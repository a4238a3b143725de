import { DragonBoatLoginConf } from './DragonBoatLoginModel.ts';
import { DragonBoatGiftConf, FestivalGiftConf } from './gifts.ts';
import { LaborLoginConf } from './LaborLoginModel.ts';
import { DragonBoatShopConf, FestivaltShopConf } from './shops.ts';
import { DragonBoatBenefitsConf, LaborRoadConf } from './tasks.ts';

export const activities = {
  10042: FestivalGiftConf, 10043: LaborRoadConf, 10044: LaborLoginConf, 10045: FestivaltShopConf,
  10055: DragonBoatLoginConf, 10056: DragonBoatBenefitsConf, 10057: DragonBoatGiftConf, 10060: DragonBoatShopConf,
};
export const views = {
  FestivalGiftView: () => import('./giftViews.ts'),
  DragonBoatGiftView: () => import('./giftViews.ts'),
  LaborRoadView: () => import('./taskViews.ts'),
  DragonBoatBenefitsView: () => import('./taskViews.ts'),
  LaborLoginView: () => import('./LaborLoginView.ts'),
  DragonBoatLoginView: () => import('./DragonBoatLoginView.ts'),
  FestivaltShopView: () => import('./shopViews.ts'),
  DragonBoatShopView: () => import('./shopViews.ts'),
};
