import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsPopup } from '../../ui/events/GoodsPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { CombineShopViewModel } from './CombineShopViewModel.ts';

const DISCOUNT = 2098;

export interface CombineShopRewardView extends Skins.CombineShopRewardViewSkin {}

/** All that the shop may offer. */
@UIDef(['skins.CombineShopRewardViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class CombineShopRewardView extends GoodsPopup {
  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = CombineShopViewModel.getInst().activityId;
  }

  protected override rows(): CommRowData[] {
    return CombineShopViewModel.getInst().rewardShowList.map((good) => {
      const { gid, c } = services.shop.parseGoods(good);
      return {
        title: ItemConfig.getData(gid)?.name ?? '', awards: [{ k: gid, v: c }], state: RewardState.NOTATTAIN,
        tag: good.discount ? i18n(DISCOUNT, good.discount) : undefined,
      };
    });
  }
}
