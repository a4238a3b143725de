import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RankConst } from '../../core/kinds/RankConst.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { RankTopItemRenderer } from '../../pvp/ranking/RankTopItemRenderer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { type RankPlaceRow, ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const Text = { ownRank: 3208, unranked: 1523 } as const;
const COLOUR = { ranked: '#FFB720', unranked: ColorUtils.hex2htm(ColorUtils._cc.lack), total: '#FFFFFF' };
const DIAMOND = 1;
/** The second and third stand aside: the first may be a tank. */
const ASIDE = [0, -86, 86];

export interface RankingPage extends Skins.RankingViewSkin {}

/** The first three on their steps, all places below. */
@UIDef(['skins.RankingViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin', 'skins.RankTopItemRendererSkin'])
export abstract class RankingPage extends Fragment {
  protected abstract readonly model: RankingViewModel;
  readonly #podium = RankConst.threeTopPos.map(({ x, y }, i) => Object.assign(new RankTopItemRenderer(), { x: x + ASIDE[i], y }));
  #list!: ListBind<ScratchCardRankItem>;

  override onCreateView(): void {
    super.onCreateView();
    for (const figure of this.#podium) this.showGrp.addChild(figure);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 6 }), arrowShow: true,
    });
    pageRanking(this.#list, () => this.model.rankType);
  }

  override open(): void {
    super.open();
    this.descTxt.text = i18n(this.model.texts.about);
    this.#list.itemList.scrollToTop();
    void user.rank.openViewRankData(this.model.rankType, this.model.places);
  }

  @observer protected drawRanking(): void {
    const { standings, me, rankShowList, texts, total } = this.model;
    this.#list.setListData(rankShowList.map((row) => this.#rowOf(row)));
    const isKnown = user.rank.ranking(this.model.rankType) !== undefined;
    this.rankTxt.visible = isKnown;
    this.rankTxt.textFlow = tr1(Text.ownRank, me?.r ? COLOUR.ranked : COLOUR.unranked, me?.r || i18n(Text.unranked));
    this.costTxt.textFlow = tr1(texts.own, COLOUR.total, BigNumUtils.format(total), ItemConfig.getData(DIAMOND)?.name);
    // until somebody stands there: what there is to win
    this.imgNobody.visible = !standings.length && isKnown;
    this.showGrp.visible = !this.imgNobody.visible;
    for (const [i, figure] of this.#podium.entries()) {
      figure.visible = i < standings.length;
      if (figure.visible) figure.data = { ...standings[i], n: this.#nameOf(standings[i]) };
    }
  }

  #rowOf({ rank, holder, reward, extraCount, extraReward }: RankingViewModel['rankShowList'][number]): RankPlaceRow {
    const { texts } = this.model;
    return {
      rank, hasMedals: true, holder, inRank: holder !== undefined, icon: holder?.icon ?? 0, title: holder?.tt,
      name: holder ? this.#nameOf(holder) : '',
      curValueDesc: holder ? i18n(texts.cost, BigNumUtils.format(holder.v)) : '',
      titleDesc: extraReward ? i18n(texts.extra, extraCount) : '', reward: extraReward ? [...reward, extraReward] : reward,
    };
  }

  #nameOf({ srv, n }: RankEntry): string {
    return srv ? `${srv}.${n}` : n;
  }
}
