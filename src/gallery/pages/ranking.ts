import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { ChatStrip } from '../../ui/screen/ChatStrip.ts';
import { type CommRankData, CommRankRow } from '../../ui/screen/CommRankRow.ts';
import { startGameData } from '../items.ts';

const SKIN = `<Skin width="720" height="1280">
  <ScreenFrame titleStr="排行榜" scene="bg_ranking_jpg" sceneHeight="420" width="100%" height="100%"/>
  <Group id="grpList" left="16" right="16" top="400" bottom="164"/>
  <CommRankRow id="own" x="16" bottom="70" height="92"/>
  <ChatStrip id="chat" left="0" right="0" bottom="0"/>
</Skin>`;

const NAMES = ['铁血长风', '夜枭', '', '烈焰玫瑰', '北境孤狼', '坦克小王子', '星河', '一路向北'];
const ROWS: CommRankData[] = NAMES.map((name, i) => ({
  rank: i + 1, name, value: `${231 - i * 11}M`, guild: '雷霆战旗', quality: 3 + (i % 4),
  head: ['head_21001_png', 'head_21002_png'][i % 2],
  honour: ['百战之王', '', '', '百战精英'][i], isUnique: i === 0,
}));

class Ranking extends Component {
  declare grpList: Group;
  declare own: CommRankRow;
  declare chat: ChatStrip;

  protected override childrenCreated() {
    super.childrenCreated();
    this.grpList.addComponent(ListBind)
      .initialize({ render: CommRankRow, layout: new VerticalLayout({ gap: 8 }) }).setListData(ROWS);
    this.own.data = { ...ROWS[3], rank: 128, name: '破晓指挥官', value: '42.8M', isOwn: true };
    this.chat.showLine('世界', '北境孤狼', '今晚八点公会战，缺两个重坦，速来！带上你们最好的装备，别忘了补给', true);
  }
}

export async function show(page: Group) {
  await startGameData();
  page.addChild(Object.assign(new Ranking(), { left: 0, right: 0, top: 0, bottom: 0, skinName: SKIN }));
}
