import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import '../../ui/events/skinClasses.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { startGameData } from '../items.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;
const SIX_DAYS = 570_965_000;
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

  constructor(readonly isWindow: boolean) {
    super();
    this.skinName = `<Skin width="100%" height="100%">
      <EventPage id="page" width="100%" height="100%" land="spring" ${isWindow ? 'scene="ev_carnival_jpg"' : 'thing="figure_21001_png"'} title="ev_fonts_spring_png"
        words="完成狂欢任务，赢取醒狮战车" stepsIcon="good_star_png" footIcon="good_star_png" isWindow="${isWindow}">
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

/** How a page looks in the window that activities share: below its tabs. */
const SHARED = { left: 0, right: 0, top: 212, bottom: 0 };
const WHOLE = { left: 0, right: 0, top: 0, bottom: 0 };

const looks: Record<string, () => Component> = {
  carnival: () => Object.assign(new Carnival(true), WHOLE),
  page: () => Object.assign(new Carnival(false), SHARED),
};

/** The page that events share, in its forms: `&what=page` and so on. */
export async function show(page: Group) {
  await startGameData({ 1: '3260', 2: '12800000', 1022: '36' });
  const what = new URLSearchParams(location.search).get('what') ?? 'carnival';
  page.addChild(looks[what]());
}
