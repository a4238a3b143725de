import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { Clock } from '../../core/Clock.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { startGameData } from '../items.ts';
import { column, section } from '../parts.ts';

const awards = (count: number) =>
  [1013, 1, 2, 1011, 1103, 1001, 1021, 1031, 1082, 1214].slice(0, count).map((k, i) => ({ k, v: String(20 * 3 ** i) }));
const rank = (firstRank: number, rearRank: number) => ({ firstRank, rearRank, awards: awards(4), isShowRank: true });

/** `?which=exchange` opens one at once. */
const popups: Record<string, () => void> = {
  tip: () => CommonUtils.showCommonTipView({
    tipStr: "是否花费 <font color='#F7C65A'>50 钻石</font> 立即完成训练？", tipStrVc: 0, tickCallBack: () => {},
  }),
  item: () => CommonUtils.showCommonTipView({
    itemLabData: { leftLab: '是否花费', itemSource: 'i1_png', rightLab: '50 购买？', bottomLab: "今日还可购买 <font color='#7FD36A'>3</font> 次" },
    midCallBack: () => {},
  }),
  help: () => CommonUtils.showHelp({ desc: "<font color='#F7C65A'>挑战规则</font><br/>每日可挑战五次。<br/>胜利后获得丰厚奖励。" }),
  few: () => ItemUtils.showAward(awards(2), undefined, true, true, '首次通关奖励'),
  award: () => ItemUtils.showAward(awards(6)),
  awards: () => ItemUtils.showAward(awards(10)),
  lines: () => ItemUtils.showItems(awards(5)),
  claim: () => CommonUtils.showCommonReceTipView({ award: awards(4), des: '累计登录三天', isShowBtn: true, receState: 0 }),
  preview: () => CommonUtils.showCommonAwardPreview(awards(4)),
  ranks: () => CommonUtils.showCommonRankRewardView(
    [rank(1, 1), rank(2, 2), rank(3, 3), rank(4, 10), rank(11, -1)], '排名奖励将在活动结束后通过邮件发放',
  ),
  buy: () => CommonUtils.showBuyItem({ itemId: 1011, costId: 1, price: 30, dicount: 0.5, dicountNum: 3, limDes: '今日还可购买 20 次' }),
  event: () => CommonUtils.showBuyItem({ itemId: 1011, costId: 1, price: 30, disActId: 1, disPrice: 18, isTips: true }),
  attempts: () => CommonUtils.showBuyChallNum({ costId: 1, price: 50 }),
  exchange: () => CommonUtils.showCommonExchangView({ cost: { k: 1001, v: '10' }, ei: { k: 1002, v: '1' }, remaC: 5 }),
};

export async function show(page: Group) {
  await startGameData({ 1: '500', 2: '1000000', 1001: '35' });
  page.addComponent(Clock).startTick();
  const rows = column(page);
  const names = Object.keys(popups);
  for (let i = 0; i < names.length; i += 4) {
    const buttons = names.slice(i, i + 4).map((label) =>
      Object.assign(new Button(), { skinName: 'skins.ButtonBlueSkin', label, width: 150, onclick: popups[label] }));
    section(rows, '', 66, ...buttons).layout = new HorizontalLayout({ gap: 16 });
  }
  popups[new URLSearchParams(location.search).get('which') ?? '']?.();
}
