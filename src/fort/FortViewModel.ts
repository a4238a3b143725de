import { services } from '../core/services.ts';
import { openView } from '../core/views.ts';
import { singleton } from '../framework/singleton.ts';
import { tellUnbuilt } from '../ui/Unbuilt.ts';
import { FortConfig } from './FortConfig.ts';

/** Where what the fort uses up is sold. */
const SHOP_PAGE = 1001;

/** The fort itself isn't built yet; others sell through it already. */
export class FortViewModel {
  readonly isRed: boolean = false;
  readonly jumpFriendFort = tellUnbuilt;
  // nobody has fought, built or trained there
  readonly judeCurNorChallNumIsMax = (): boolean => false;
  readonly judeEveryBuildLvHadUp = (): boolean => false;
  readonly judeHadTrain = (): boolean => false;
  readonly judeCanTrainHero = (): boolean => false;

  static getInst(): FortViewModel {
    return singleton(FortViewModel);
  }

  /** Sells an item, if the shop has it; `canUse` uses it at once. */
  showBuyView(id: number, canUse: boolean, isClose = false, showOb = false): void {
    const item = services.shopConfig.getShopItemById(SHOP_PAGE, id);
    if (item) void openView('FortBuyView', { item, pageId: SHOP_PAGE, canUse, isClose, showOb });
  }

  /** More fights. */
  showBuyFightNum(): void {
    this.showBuyView(Number(FortConfig.getInitValue('shopItem2')), true);
  }

  /** More energy for training. */
  showBuyTrainNum(): void {
    this.showBuyView(Number(FortConfig.getInitValue('shopItem1')), false, true, true);
  }
}
