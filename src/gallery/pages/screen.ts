import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import type { EmptyHint } from '../../ui/screen/EmptyHint.ts';
import type { MilestoneBar } from '../../ui/screen/MilestoneBar.ts';
import type { ScreenFoot } from '../../ui/screen/ScreenFoot.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { TabPages } from '../../ui/tabs/TabPages.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { FragmentTransaction } from '../../ui/views/FragmentTransaction.ts';
import { startGameData } from '../items.ts';

const SKIN = `<Skin width="720" height="1280">
  <ScreenFrame id="frame" width="100%" height="100%" titleStr="任务" money="2,1" scene="bg_office_jpg" sceneHeight="420"/>
  <MilestoneBar id="milestones" x="16" y="270" icon="i00001_png"/>
  <GameInnerTabPrefab id="tabs" x="16" y="406" width="688" height="70"/>
  <Group id="grpPage" left="16" right="16" top="484" bottom="80"/>
  <ScreenFoot id="foot" left="0" right="0" bottom="0" icon="kit_img_time_png" words="距离重置" value="05:42:18"/>
</Skin>`;

const { NOTATTAIN, NOTGET, HASGET, NOGOODS, NOTOURS } = RewardState;
const awards = [{ k: 2, v: 50_000 }, { k: 1013, v: 5 }];
const TASKS: CommRowData[] = [
  { title: '竞技场挑战 3 次', progress: [3, 3], awards, state: NOTGET, label: '领取' },
  { title: '强化装备 10 次', progress: [7, 10], awards, state: NOTATTAIN, label: '前往' },
  { title: '通关第 20 章', progress: [20, 20], awards, state: NOTOURS, label: '解锁' },
  { title: '公会捐献 2 次', progress: [0, 2], awards, state: NOTATTAIN, condition: '通关第 12 章' },
  { title: '登录游戏', progress: [1, 1], awards, state: HASGET },
];
const OFFERS: CommRowData[] = [
  { title: '每日补给', text: '今日可领 1 次', awards, state: NOTGET, price: 'free' },
  { title: '突击补给', text: '可购 2/3', awards: [...awards, { k: 1103, v: 1 }], state: NOTATTAIN, price: { k: 1, v: 280 } },
  { title: '训练手册', text: '可购 3/5', awards, state: NOTATTAIN, price: { k: 2, v: 50_000 } },
  { title: '沙暴战备箱', text: '可购 1/1', tag: '超值 5 倍', awards, state: NOTATTAIN, price: { money: 30 } },
  { title: '礼金补给', text: '可购 2/2', awards, state: NOTATTAIN, price: { k: 21, v: 60 } },
  { title: '指挥官礼包', text: '可购 0/1', awards, state: NOGOODS },
  { title: '节日礼包', awards, state: NOTATTAIN, price: 'over' },
];

function listPage(rows: readonly CommRowData[]) {
  return class extends Fragment {
    override onCreateView() {
      super.onCreateView();
      Object.assign(this, { width: '100%', height: '100%' });
      this.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }) }).setListData(rows);
    }
  };
}

class EmptyPage extends Fragment {
  declare hint: EmptyHint;

  override onCreateView() {
    super.onCreateView();
    Object.assign(this, { width: '100%', height: '100%' });
    this.skinName = '<Skin><EmptyHint id="hint" horizontalCenter="0" verticalCenter="0"/></Skin>';
    this.hint.show('还没有成就，去战役中取得第一场胜利吧', '前往战役');
  }
}

class Screen extends Component {
  declare milestones: MilestoneBar;
  declare tabs: GameInnerTabPrefab;
  declare grpPage: Group;
  declare foot: ScreenFoot;

  protected override childrenCreated() {
    super.childrenCreated();
    const steps = [20, 40, 60, 80, 100].map((at, i) => ({
      at, state: i < 2 ? HASGET : i === 2 ? NOTGET : NOTATTAIN, award: { k: [1011, 1012, 1013, 1021, 1022][i], v: i + 1 },
    }));
    this.milestones.showSteps(65, steps, () => {});
    this.foot.showButton('一键领取', () => {});
    new TabPages(this.tabs, new FragmentTransaction({ getContainer: () => this.grpPage }), [
      { id: 1, name: '每日', page: listPage(TASKS), isRed: () => true },
      { id: 2, name: '礼包', page: listPage(OFFERS), isRed: () => true },
      { id: 3, name: '成就', page: EmptyPage },
      { id: 4, name: '远征', page: EmptyPage, condition: () => '40 级' },
    ]).open(Number(new URLSearchParams(location.search).get('tab') ?? 1));
  }
}

/** A whole page as most systems have one: `&tab=2` shows its purchases, `&tab=3` an empty list. */
export async function show(page: Group) {
  await startGameData({ 1: '3260', 2: '12800000' });
  page.addChild(Object.assign(new Screen(), { left: 0, right: 0, top: 0, bottom: 0, skinName: SKIN }));
}
