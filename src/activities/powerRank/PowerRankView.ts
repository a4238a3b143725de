import { htmlParser, i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { type CommRowData, TallRow } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { type RankPlaceRow, ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import type { ExchangeRow, PowerGift } from './PowerRankModel.ts';
import { PowerRankViewModel } from './PowerRankViewModel.ts';

const Text = {
  exchange: 8, over: 7603, noneLeft: 7609, lacks: 7610, byMail: 7611, noLegion: 7612, power: 7613, highest: 7614,
  empty: 7615, rankLeft: 7616, held: 118, need: 250, today: 7607, ever: 7608, worth: 1726,
} as const;
const COLOUR = { some: '#53DC74', none: ColorUtils.hex2htm(ColorUtils._cc.lack) };
/** Of an exchange: its limit holds for a day. */
const DAILY = 1;
const RANKING = 12;
const DAYS = 7;
const SECOND = 1000;
const AWARDS = { itemGap: 18, itemScale: 0.85 };
const TAB = { width: 225, height: 62 };

export interface PowerRankView extends Skins.PowerRankViewSkin {}

/** The race for power: standings, an exchange, and gifts of the weekend. */
@UIDef(['skins.PowerRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin', 'skins.CommRowSkin'])
export class PowerRankView extends Fragment {
  readonly #model = PowerRankViewModel.getInst();
  readonly #ownRow = new ScratchCardRankItem();
  #ranks!: ListBind<ScratchCardRankItem>;
  #exchanges!: ListBind<TallRow>;
  #gifts!: ListBind<TallRow>;

  override onCreateView(): void {
    super.onCreateView();
    const rows = { render: TallRow, layout: new VerticalLayout({ gap: 14 }), arrowShow: true };
    this.#ranks = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 6 }), arrowShow: true, waits: true,
    });
    pageRanking(this.#ranks, () => RANKING);
    this.#exchanges = this.exGrp.addComponent(ListBind).initialize(rows);
    this.#gifts = this.giftGrp.addComponent(ListBind).initialize({ ...rows, layout: new VerticalLayout({ gap: 14 }) });
    this.#ownRow.skinName = 'skins.ScratchCardRankItemSkin';
    this.rankItemGrp.addChild(this.#ownRow);
    this.page.showDiscs([{ look: 'award', onTap: () => this.#showAwards() }]);
    this.tabView.setBtnHashData(this.#model.btnTabDatas.map((tab) => ({ ...tab, tabBtnData: TAB })));
    this.tabView.checkSuccess = (tab) => {
      if (tab === 0 && this.#model.isRankEnd) ToastUtils.show(Text.over);
      return true;
    };
  }

  override open(): void {
    super.open();
    this.tabView.onButtonClick(0);
    void user.rank.openViewRankData(RANKING);
  }

  @observer protected showTab(): void {
    const tab = this.tabView.currentIndex ?? 0;
    this.rankGrp.visible = tab === 0;
    this.exGrp.visible = tab === 1;
    this.giftGrp.visible = tab === 2;
  }

  @observer protected drawReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  @observer protected drawTimes(): void {
    const model = this.#model.getModel();
    showTimeLeft(this.page, model);
    this.endTimeTxt.text = this.#model.isRankEnd
      ? i18n(Text.over) : i18n(Text.rankLeft, DateUtils.formatByType(model.rankCountDown * SECOND, DAYS));
  }

  @observer protected drawRanking(): void {
    const ranking = user.rank.ranking(RANKING);
    const { as = [], me } = ranking ?? {};
    this.#ranks.setListData(as.map((entry) => this.#placeOf(entry)));
    if (as.length || !ranking) this.noneGrp.hide();
    else this.noneGrp.show(i18n(Text.empty));
    this.#ownRow.data = this.#placeOf(me ?? { r: 0, i: user.userInfo.userId, n: user.userInfo.name, v: 0 });
  }

  @observer protected drawExchanges(): void {
    this.#exchanges.setListData(this.#model.powerRankExList.map((row) => this.#exchangeOf(row)));
  }

  @observer protected drawGifts(): void {
    this.#gifts.setListData(this.#model.powerRankGiftList.map((gift) => this.#giftOf(gift)));
  }

  #placeOf(holder: RankEntry & { h?: number | string }): RankPlaceRow {
    const { r, n, v, h, ln, icon = 0, tt } = holder;
    return {
      rank: r, hasMedals: true, holder, inRank: true, name: n, icon, title: tt, curValueDesc: Number(v) ? i18n(Text.power, BigNumUtils.format(v)) : '',
      titleDesc: h ? i18n(Text.highest, BigNumUtils.format(h)) : ln || i18n(Text.noLegion), reward: this.#model.getRankRewardByRank(r),
    };
  }

  #exchangeOf(row: ExchangeRow): CommRowData {
    const left = this.#model.getExLeft(row);
    const isReady = this.#model.canExchange(row);
    return {
      title: ItemConfig.getData(row.ei.k)?.name ?? '', flow: this.#limitOf(row, left), cost: row.c, awards: [row.ei],
      state: left ? (isReady ? RewardState.NOTGET : RewardState.NOTATTAIN) : RewardState.NOGOODS, label: i18n(Text.exchange),
      isEarly: left > 0 && !isReady && i18n(Text.exchange),
      onTap: () => this.#exchange(row, left, isReady),
    };
  }

  /** How many exchanges are left, and what the player has for them. */
  #limitOf({ c, en, et }: ExchangeRow, left: number): TextFlow {
    const held = i18n(Text.need, ItemUtils.isEnough(c.k, c.v) ? COLOUR.some : COLOUR.none, BigNumUtils.format(user.bag.getCount(c.k)), c.v);
    return htmlParser(`${i18n(et === DAILY ? Text.today : Text.ever, left ? COLOUR.some : COLOUR.none, left, en)}　${i18n(Text.held, held)}`);
  }

  #exchange({ id, c, ei }: ExchangeRow, left: number, isReady: boolean): void {
    if (!left) ToastUtils.show(Text.noneLeft);
    else if (!isReady) ToastUtils.show(Text.lacks);
    else {
      CommonUtils.showCommonExchangView({ cost: c, ei, remaC: left, okCallBack: (count) => this.#model.getModel().reqExchange(id, count) });
    }
  }

  #giftOf({ id, pid, bn, ws, r }: PowerGift): CommRowData {
    const offer = offerRow(this.#model.getModel(), { pid, had: this.#model.getGiftGotCount(id), limit: bn });
    const { isGiftOpen, giftTips } = this.#model;
    return {
      title: TableReader.row('recharge_base', pid)?.name ?? '', tag: i18n(Text.worth, ws), awards: r, ...offer,
      ...(!isGiftOpen && { text: offer.flow && giftTips, flow: undefined, tag: undefined, isEarly: true, onTap: () => this.#model.showGiftTips() }),
    };
  }

  #showAwards(): void {
    CommonUtils.showCommonRankRewardView(this.#model.powerRankRankBaseList.map(({ r, rw }) => (
      { ...this.#model.getRankRange(r), awards: rw, ...AWARDS })), i18n(Text.byMail));
  }
}
