import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import '../../ui/events/skinClasses.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import type { OfferCards } from '../../ui/events/OfferCards.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { startGameData } from '../items.ts';

const { NOTATTAIN, NOTGET, HASGET, NOGOODS } = RewardState;
const SIX_DAYS = 570_965_000;
const ONE_DAY = 115_960_000;
const CHESTS = ['good_chest_bronze_png', 'good_chest_green_png', 'good_chest_blue_png', 'good_chest_purple_png', 'good_chest_gold_png'];
const TASKS: CommRowData[] = [
  { title: '竞技场挑战 3 次', progress: [3, 3], awards: [{ k: 1022, v: 2 }, { k: 1, v: 100 }], state: NOTGET, label: '领取' },
  { title: '通关第 12 章', progress: [9, 12], awards: [{ k: 1213, v: 1 }, { k: 2, v: 200_000 }], state: NOTATTAIN, label: '前往' },
  { title: '招募英雄 10 次', progress: [4, 10], awards: [{ k: 1072, v: 5 }, { k: 1012, v: 20 }], state: NOTATTAIN, label: '前往' },
  { title: '登录游戏', progress: [1, 1], awards: [{ k: 1013, v: 3 }, { k: 1, v: 50 }], state: HASGET },
];
const steps = (value: number) => [60, 140, 240, 360, 500].map((at, i) => ({
  at, state: at > value ? NOTATTAIN : i < 2 ? HASGET : NOTGET, icon: CHESTS[i],
}));
const nothing = () => {};

class Carnival extends Component {
  declare page: EventPage;
  declare tabs: GameInnerTabPrefab;
  declare grpList: Group;

  constructor(isWindow: boolean, land = 'spring', thing = 'figure_21001_png') {
    super();
    this.skinName = `<Skin width="100%" height="100%">
      <EventPage id="page" width="100%" height="100%" land="${land}" ${isWindow ? 'scene="ev_carnival_jpg"' : `thing="${thing}"`} title="ev_fonts_spring_png"
        words="完成狂欢任务，赢取醒狮战车" stepsIcon="good_star_png" footIcon="good_star_png" form="${isWindow ? 'window' : 'page'}">
        <GameInnerTabPrefab id="tabs" width="688" height="70"/>
        <Group id="grpList" left="0" right="0" top="72" bottom="0"/>
      </EventPage>
      ${isWindow ? '<ScreenFrame isBare="true" width="100%" height="100%" titleStr="限时活动" money="1"/>' : ''}
    </Skin>`;
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const { page, tabs } = this;
    page.showTime(SIX_DAYS);
    page.showDiscs([
      { look: 'gift', onTap: nothing, isRed: () => true }, { look: 'rank', onTap: nothing }, { look: 'shop', onTap: nothing }, { look: 'rule', onTap: nothing },
    ]);
    page.showSteps(265, steps(265), nothing);
    Object.assign(page.foot, { words: '狂欢积分', value: '265' });
    page.foot.showButton('一键领取', nothing);
    tabs.setGap(6);
    tabs.setBtnHashData([1, 2, 3, 4, 5].map((id) => ({ id, name: `第${id}天`, tabBtnData: { width: 132, height: 62 } })));
    tabs.onButtonClick(2);
    this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }) }).setListData(TASKS);
  }
}

class Offers extends Component {
  declare page: EventPage;
  declare offers: OfferCards;
  declare row: CommRow;

  constructor() {
    super();
    this.skinName = `<Skin width="100%" height="100%">
      <EventPage id="page" form="window" width="100%" height="100%" land="winter" scene="ev_offer_jpg" title="ev_fonts_winter_png"
        words="补给车今晚出发，错过再等一年" footIcon="good_gift_png">
        <OfferCards id="offers" width="688" top="20"/>
        <CommRow id="row" left="0" right="0" bottom="0"/>
      </EventPage>
      <ScreenFrame isBare="true" width="100%" height="100%" titleStr="超值特惠" money="1"/>
    </Skin>`;
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const { page, offers, row } = this;
    page.showTime(ONE_DAY);
    page.showDiscs([{ look: 'gift', onTap: nothing, isRed: () => true }, { look: 'rule', onTap: nothing }]);
    Object.assign(page.foot, { words: '已购礼包', value: '1/3' });
    page.foot.showButton('全部购买', nothing);
    offers.showOffers([
      { title: '先锋礼包', thing: CHESTS[2], awards: [{ k: 1, v: 300 }, { k: 1021, v: 5 }, { k: 1002, v: 20 }], text: '可购 0/1', state: NOGOODS },
      { title: '统帅礼包', thing: CHESTS[4], awards: [{ k: 1, v: 1980 }, { k: 1022, v: 10 }, { k: 1213, v: 3 }], text: '可购 1/1', state: NOTATTAIN, price: { money: 30 }, tag: '超值 8 倍', isBest: true },
      { title: '精英礼包', thing: CHESTS[3], awards: [{ k: 1, v: 980 }, { k: 1072, v: 10 }, { k: 1013, v: 5 }], text: '可购 2/2', state: NOTATTAIN, price: { money: 18 }, tag: '超值 5 倍' },
    ]);
    row.data = { title: '每日补给', text: '今日可领 1 次', awards: [{ k: 2, v: 50_000 }, { k: 1031, v: 10 }], state: NOTGET, price: 'free' };
  }
}

class Market extends Component {
  declare page: EventPage;
  declare grpList: Group;

  constructor() {
    super();
    this.skinName = `<Skin width="100%" height="100%">
      <EventPage id="page" width="100%" height="100%" land="boats" scene="ev_market_jpg" title="ev_fonts_boats_png" footIcon="ev_coin_boats_png">
        <Group id="grpList" width="100%" height="100%"/>
      </EventPage>
    </Skin>`;
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const { page, grpList } = this;
    page.showTime(ONE_DAY);
    page.showDiscs([{ look: 'task', onTap: nothing, isRed: () => true }, { look: 'rule', onTap: nothing }]);
    Object.assign(page.foot, { words: '香粽', value: '1,250' });
    page.foot.showButton('去做任务', nothing);
    const goods: [title: string, k: number, v: number, price: number, text: string, tag?: string][] = [
      ['高级招募令', 1022, 1, 240, '可购 2/3', '8折'], ['升星芯片', 1013, 2, 180, '可购 5/5'], ['战神宝箱', 1214, 1, 880, '可购 1/1', '新'],
      ['超能电池', 1072, 3, 90, '可购 4/5'], ['黄金钥匙', 1203, 1, 120, '可购 0/1'], ['突破合金', 1011, 10, 60, '不限购'],
    ];
    grpList.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves() }).setListData(goods.map(([title, k, v, price, text, tag]) => (
      { title, text, tag, awards: [{ k, v }], price: { k: 2, v: price }, state: text === '可购 0/1' ? NOGOODS : NOTATTAIN }
    )));
  }
}

/** How a page looks in the window that activities share: below its tabs. */
const SHARED = { left: 0, right: 0, top: 212, bottom: 0 };
const WHOLE = { left: 0, right: 0, top: 0, bottom: 0 };

const looks: Record<string, () => Component> = {
  carnival: () => Object.assign(new Carnival(true), WHOLE),
  page: () => Object.assign(new Carnival(false), SHARED),
  parade: () => Object.assign(new Carnival(false, 'parade', 'figure_21006_png'), SHARED),
  vault: () => Object.assign(new Carnival(false, 'vault', 'figure_23006_png'), SHARED),
  offers: () => Object.assign(new Offers(), WHOLE),
  shop: () => Object.assign(new Market(), SHARED),
};

/** The page that events share, in its forms: `&what=page` and so on. */
export async function show(page: Group) {
  await startGameData({ 1: '3260', 2: '12800000', 1022: '36' });
  const what = new URLSearchParams(location.search).get('what') ?? 'carnival';
  page.addChild(looks[what]());
}
