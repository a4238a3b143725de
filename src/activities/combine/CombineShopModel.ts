import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

/** Names the shop that it shows; all else is the general shop's. */
export class CombineShopModel extends ActModelBase<{ vo: { s: number } }> {}

export const CombineShopConf = activityConf(10052, CombineShopModel, 'CombineShopView');
