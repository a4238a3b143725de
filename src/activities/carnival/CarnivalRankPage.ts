import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { type RankPlaceRow, ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { CarnivalFragment } from './CarnivalFragment.ts';

const Text = { legion: 1626, power: 1627, noLegion: 1628 } as const;
const PLACES = 100;

export interface CarnivalRankPage extends Skins.SevenFightRankSubViewSkin {}

/** Who is strongest while the carnival runs, and what the places win. */
@UIDef(['skins.SevenFightRankSubViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'])
export abstract class CarnivalRankPage extends CarnivalFragment {
  readonly #ownRow = new ScratchCardRankItem();
  #list!: ListBind<ScratchCardRankItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 6 }), arrowShow: true, waits: true,
    });
    this.#ownRow.skinName = 'skins.ScratchCardRankItemSkin';
    this.grpOwn.addChild(this.#ownRow);
  }

  override open(): void {
    super.open();
    const prize = ItemConfig.getData(this.model.config?.itemShow ?? 0);
    this.iconFirst.show({ itemData: prize });
    if (prize) ColorUtils.setTextColorByQuality(this.labFirstName, prize.name, prize.quality);
    this.labAttr.text = prize?.desc;
    this.#list.itemList.scrollToTop();
    void user.rank.openViewRankData(this.model.rankType, PLACES);
  }

  @observer protected drawRanking(): void {
    const { as = [], me } = user.rank.ranking(this.model.rankType) ?? {};
    this.#list.setListData(as.map(rowOf));
    this.#ownRow.visible = me !== undefined;
    if (me) this.#ownRow.data = rowOf(me);
  }
}

const rowOf = (holder: RankEntry): RankPlaceRow => {
  const { r, n, ln, v, icon = 0, tt, ob } = holder;
  return {
    rank: r, hasMedals: true, holder, inRank: true, name: n, icon, title: tt, curValueDesc: i18n(Text.power, BigNumUtils.format(v)),
    titleDesc: ln ? i18n(Text.legion, ln) : i18n(Text.noLegion), reward: ob,
  };
};
