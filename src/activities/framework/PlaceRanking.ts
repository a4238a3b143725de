import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { AwardRow } from '../../ui/screen/AwardRow.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import type { HeadPortrait } from '../../ui/widgets/HeadPortrait.ts';
import { type RankPlaceRow, ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { type RankBand, rankPrizes, showOwnPlace } from './rankPlaces.ts';

const BY_MAIL = 7611;

/** What the skin of such a view has, beside the group of the list. */
interface Parts {
  ownHead: HeadPortrait;
  ownTxt: Label;
  rankTxt: Label;
  rewardGrp: AwardRow;
  rewardBtn: Button;
  /** Where there are several rankings. */
  tabGrp?: GameInnerTabPrefab;
}

interface Rankings {
  /** Their ids in "rank_ranklist". */
  types(): readonly number[];
  nameOf?(type: number): string;
  places(type: number): RankPlaceRow[];
  bands(type: number): readonly RankBand[];
  /** Between the prizes of a place. */
  prizeGap?: number;
}

/**
 * Who has reached the most in an event, and what each place wins, also while nobody holds it. The view names
 * "skins.ScratchCardRankItemSkin" and "skins.HeadPortraitSkin", and calls `open`, `close`, and `draw` in an observer method.
 */
export class PlaceRanking {
  readonly #list: ListBind<ScratchCardRankItem>;
  readonly #view: Parts;
  readonly #rankings: Rankings;

  constructor(view: Parts, group: Group, rankings: Rankings) {
    this.#view = view;
    this.#rankings = rankings;
    this.#list = group.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 4, alignH: 'justify' }), arrowShow: true,
      waits: true,
    });
    pageRanking(this.#list, () => this.#type);
    view.rewardBtn.onclick = () => CommonUtils.showCommonRankRewardView(rankPrizes(rankings.bands(this.#type), rankings.prizeGap), i18n(BY_MAIL));
  }

  open(): void {
    const { tabGrp } = this.#view;
    const types = this.#rankings.types();
    if (!tabGrp) return this.#fetch(types[0]);
    tabGrp.visible = types.length > 1;
    tabGrp.checkSuccess = (index) => {
      this.#fetch(types[index]);
      return true;
    };
    openTabs(this.#view, tabGrp, types.map((type, id) => ({ id, name: this.#rankings.nameOf?.(type) ?? '' })), tabGrp.width);
  }

  close(): void {
    this.#view.tabGrp?.dispose();
  }

  draw(): void {
    const type = this.#type;
    this.#list.setListData(this.#rankings.places(type));
    const { ownHead, ownTxt } = this.#view;
    ownHead.init(user.appearance.headPicture);
    ownTxt.text = user.userInfo.name;
    showOwnPlace(this.#view, type, this.#rankings.bands(type));
  }

  get #type(): number {
    const types = this.#rankings.types();
    return types[this.#view.tabGrp?.currentIndex ?? 0] ?? types[0] ?? 0;
  }

  #fetch(type: number) {
    void user.rank.openViewRankData(type, TableReader.row('rank_ranklist', type)?.showlimit);
    this.#list.itemList.scrollToTop();
  }
}
