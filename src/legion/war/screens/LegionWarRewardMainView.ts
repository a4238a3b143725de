import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarRankItem, rewardedRanks } from './LegionWarRankItem.ts';

const ABOUT = 2966;

export interface LegionWarRewardMainView extends Skins.LegionWarRewardMainViewSkin {}

/** What a war brings: by ranks, and to all who took part. */
@UIDef('skins.LegionWarRewardMainViewSkin', Layer.UI_Popup_Top)
export class LegionWarRewardMainView extends TabbedView {
  protected override init(): void {
    const pages = [LegionWarShowView, LegionWarRewardView];
    this.setPages(this.tabView, LegionWarViewModel.getInst().rewardTabDatas.map((tab, place) => ({ ...tab, page: pages[place] })));
  }

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    this.pages.open(index);
  }

  override getContainer(): Group {
    return this.contentGrp;
  }
}

export interface LegionWarShowView extends Skins.LegionWarShowViewSkin {}

@UIDef(['skins.LegionWarShowViewSkin', 'skins.LegionWarRankItemSkin'])
export class LegionWarShowView extends Fragment {
  override open(): void {
    super.open();
    this.itemGrp.addComponent(ListBind).initialize({
      render: LegionWarRankItem, renderSkin: 'skins.LegionWarRankItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }),
    }).setListData(rewardedRanks());
  }
}

export interface LegionWarRewardView extends Skins.LegionWarRewardViewSkin {}

/** The base reward, before buildings and the enemy's strength multiply it. */
@UIDef('skins.LegionWarRewardViewSkin')
export class LegionWarRewardView extends Fragment {
  @observer protected updateReward(): void {
    const { k, v } = LegionWarViewModel.getInst().baseReward;
    this.iconGrp.show({ itemData: ItemConfig.getData(k), count: v, isBottom: true, isClick: true });
    this.descTxt.text = i18n(ABOUT);
  }
}
