import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { stage } from '../../engine/display/Stage.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { theme } from '../../engine/skins/theme.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { Label } from '../../engine/text/Label.ts';
import { after } from '../../engine/loop.ts';
import { advance, spend, tap } from '../../engine/testing.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { loadView, viewOf, type ViewName } from '../../core/views.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { flyHome } from '../effects/awardFlight.ts';
import { Purse } from '../effects/Purse.ts';
import type { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import type { GetArticleView } from '../items/GetArticleView.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { ListBind } from '../lists/ListBind.ts';
import { startKit } from '../testing.ts';
import { Layer } from '../views/Layer.ts';
import { AwardPowerRank } from './AwardPowerRank.ts';
import type { CommExchangePopupView } from './CommExchangePopupView.ts';
import type { CommonBuyChallNumView } from './CommonBuyChallNumView.ts';
import type { CommonBuyItemView } from './CommonBuyItemView.ts';
import type { CommonTipView } from './CommonTipView.ts';
import { CommonUtils } from './CommonUtils.ts';
import { PopPanel } from './PopPanel.ts';
import { computerPrice } from './price.ts';

async function opened<T>(name: ViewName) {
  // its code comes when it is first opened
  await loadView(name);
  await advance(200);
  return viewOf(name) as unknown as T | undefined;
}

async function tapButton(button: Button) {
  await advance(400);
  tap(button);
  await advance(50);
}

test.each([
  [{ price: 100, dicount: 0.8, dicountNum: 2 }, [80, 160, 260]],
  [{ price: 15, dicount: 0.5, dicountNum: 2 }, [8, 15, 30]],
  [{ price: 0.1 }, [0.1, 0.2, 0.3]],
])('the price of one, two and three units of %o', (discount, totals) => {
  expect([1, 2, 3].map((count) => computerPrice(count, discount))).toEqual(totals);
});

test('agreeing, refusing and ticking each call what belongs to them', async () => {
  await login();
  const calls: string[] = [];
  const ask = () => CommonUtils.showCommonTipView({
    okCallBack: () => calls.push('ok'), closeCallBack: () => calls.push('close'), tickCallBack: () => calls.push('tick'),
  });
  ask();
  let view = (await opened<CommonTipView>('CommonTipView'))!;
  tap(view.tickGp);
  await tapButton(view.yesBtn);
  ask();
  view = (await opened<CommonTipView>('CommonTipView'))!;
  await tapButton(view.yesBtn);
  ask();
  view = (await opened<CommonTipView>('CommonTipView'))!;
  await tapButton(view.noBtn);
  expect(calls).toEqual(['tick', 'ok', 'ok', 'close']);
});

test('a purchase hands on the quantity, an exchange no more than can be paid', async () => {
  await login({ bag: { 1001: '35' } });
  const buyCallFunc = vi.fn();
  CommonUtils.showBuyItem({ itemId: 1011, costId: 1, price: 30, initCount: 5, maxCount: 3, buyCallFunc });
  const shop = (await opened<CommonBuyItemView>('CommonBuyItemView'))!;
  await tapButton(shop.btnBuy);
  expect(buyCallFunc.mock.calls).toEqual([[3]]);

  const okCallBack = vi.fn();
  const closeCallBack = vi.fn();
  const exchange = { ei: { k: 1002, v: '1' }, remaC: 5, okCallBack, closeCallBack };
  for (const cost of [10, 50]) {
    CommonUtils.showCommonExchangView({ ...exchange, cost: { k: 1001, v: String(cost) } });
    const view = (await opened<CommExchangePopupView>('CommExchangePopupView'))!;
    tap(view.minmax.btnMax);
    await tapButton(view.btnExchange);
  }
  expect(okCallBack.mock.calls).toEqual([[3], [0]]);
  expect(closeCallBack).not.toHaveBeenCalled();
});

test('who claims much at once sees it in one window, equal things added up', async () => {
  await login();
  ItemUtils.showAward([{ k: 1, v: '300' }, { k: 2, v: '5' }, { k: 1, v: '200' }, { k: 1, v: '10' }]);
  const { award } = (await opened<GetArticleView>('GetArticleView'))!;
  expect(award!.map(({ k, v }) => [k, String(v)]).toSorted()).toEqual([[1, '510'], [2, '5']]);
});

test('gains that come to others in their window leave what it tells of those, unless they tell more', async () => {
  await login();
  const gain = [{ k: 1001, v: '1' }];
  ItemUtils.showAward(gain, 'cj_fonts_new_png', true, true, '首次通关奖励');
  const window = (await opened<GetArticleView>('GetArticleView'))!;
  const told = () => [window.imgTitle.source, window.labDesc.text, window.isShowToast];
  ItemUtils.showOpened(gain);
  await advance(100);
  expect([window.award!.map(({ v }) => String(v)), told()]).toEqual([['2'], ['cj_fonts_new_png', '首次通关奖励', true]]);
  ItemUtils.showAward(gain, undefined, false, true, '每日奖励');
  await advance(100);
  expect(told()).toEqual(['cj_fonts_new_png', '每日奖励', true]);
});

test('awards float up as lines, the larger ones in a window', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await login();
  ItemUtils.showItems([{ k: 1001, v: '12345' }, { k: 404_404, v: '1' }]);
  await advance(100);
  const lines = LayerMgr.getLayer(Layer.UI_Tips)!;
  expect(lines.numChildren).toBe(1);
  await advance(2000);
  expect(lines.numChildren).toBe(0);
  ItemUtils.showAward([{ k: 1001, v: '1' }, { k: 1013, v: '1' }]);
  await advance(100);
  expect([lines.numChildren > 0, viewOf('GetArticleView')]).toEqual([true, undefined]);
  const button = LayerMgr.getLayer(Layer.UI_Main)!.addChild(Object.assign(new Group(), { x: 300, y: 650, width: 100, height: 100 }));
  const gains = [{ k: 1001, v: '1' }, { k: 1013, v: '1' }, { k: 1021, v: '1' }];
  let show = ItemUtils.showAward;
  button.addComponent(Click).trigger = () => show(gains);
  // what was free closes at a tap anywhere, also one on the awards; whoever has paid taps on where they have done so. What was drawn was
  // paid for, also when players have claimed something since
  for (const [taps, way, closes] of [['claim', 'showAward', true], ['once', 'showAward', false], ['claim', 'showDrawn', false]] as const) {
    button.taps = taps;
    show = ItemUtils[way];
    await advance(2000);
    tap(button);
    const window = (await opened<GetArticleView>('GetArticleView'))!;
    await advance(1500);
    tap(window.gp);
    await advance(200);
    expect([taps, way, viewOf('GetArticleView')]).toEqual([taps, way, closes ? undefined : window]);
    if (!closes) tap(window.btnClose);
    await advance(200);
    expect(viewOf('GetArticleView')).toBeUndefined();
  }
});

test('where 确定 lies over the button that has bought, one tap too many buys nothing', async () => {
  await login();
  const bought = vi.fn(() => ItemUtils.showDrawn([{ k: 1001, v: '1' }]));
  const popups = LayerMgr.getLayer(Layer.UI_Popup_Top)!;
  const pay = Object.assign(new Group(), { x: 265, y: 1000, width: 190, height: 70 });
  popups.parent!.addChildAt(pay, popups.parent!.getChildIndex(popups));
  pay.on(TOUCH_TAP, bought);
  await advance(1000);
  const at = { x: 360, y: 1037 };
  tap(at);
  await opened<GetArticleView>('GetArticleView');
  await advance(2000);
  for (const _ of [0, 1]) {
    tap(at);
    await advance(600);
  }
  expect([viewOf('GetArticleView'), bought.mock.calls.length]).toEqual([undefined, 1]);
});

test('a pop-up is as high as what it holds, and no higher than its skin says', async () => {
  await startKit();
  const panel = new PopPanel();
  const list = Object.assign(new Group(), { top: 100, bottom: 60, width: 300 });
  Object.assign(panel, { width: 300, height: 700 }).addChild(list);
  const rows = list.addComponent(ListBind).initialize({ renderSkin: 'skins.TestRowSkin', layout: new VerticalLayout() });
  theme.add('<Skin width="300" height="90"/>', 'TestRowSkin.xml');
  rows.setListData([1, 2, 3]);
  stage.addChild(panel);
  const heights = [];
  for (const count of [3, 5, 20, 1, 0]) {
    rows.setListData(Array.from({ length: count }, (_, i) => i));
    await advance(50);
    heights.push(panel.height);
  }
  expect(heights).toEqual([430, 610, 700, 280, 280]);
  // while players tap in it, its buttons stay where they are
  rows.setListData([1, 2, 3]);
  await advance(50);
  tap(panel);
  rows.setListData([1]);
  await advance(50);
  expect(panel.height).toBe(430);
});

test('an arrow below the text of a pop-up tells that it goes on', async () => {
  await startKit();
  const panel = Object.assign(new PopPanel(), { width: 300, height: 400 });
  const text = Object.assign(new Group(), { width: 300, height: 900 });
  const viewport = new Group();
  viewport.addChild(text);
  panel.addChild(Object.assign(new Scroller(), { viewport, width: 300, top: 100, bottom: 60 }));
  stage.addChild(panel);
  const arrow = async () => {
    await advance(50);
    return panel.children.some((part) => part instanceof UiImage && part.visible);
  };
  const seen = [await arrow()];
  viewport.scrollV = 900 - 240;
  seen.push(await arrow());
  viewport.scrollV = 0;
  seen.push(await arrow());
  text.height = 200;
  seen.push(await arrow());
  expect(seen).toEqual([true, false, true, false]);
});

test('a window of gains unfolds with them, then its real list takes their place', async () => {
  await login();
  const items = [1001, 1002, 1011, 1012, 1013, 1021, 1022, 1072, 1081, 1, 2, 1031, 1082];
  for (const count of [3, 8, 13]) {
    ItemUtils.showAward(items.slice(0, count).map((k) => ({ k, v: '1' })));
    const window = (await opened<GetArticleView>('GetArticleView'))!;
    const cards = window.grpCards.children.map((row) => (row as Group).numChildren);
    const stages = [[cards, window.listTween.numChildren, window.scroller.visible]];
    await advance(700);
    stages.push([window.scrollerTween.visible, window.scroller.visible]);
    const isList = count > 12;
    expect(stages).toEqual([[isList ? [] : count > 4 ? [4, 4] : [3], isList ? 12 : 0, false], [false, isList]]);
    tap(window.btnClose);
    await advance(200);
  }
});

test('a price is red as soon as the player has too little for it', async () => {
  await login({ bag: { 1: '100' } });
  CommonUtils.showBuyChallNum({ costId: 1, price: 50 });
  const { maxMin, labCost } = (await opened<CommonBuyChallNumView>('CommonBuyChallNumView'))!;
  const isRed = (count: number) => (maxMin.changeNum(count), labCost.txt2.textColor === ColorUtils._cc.lack);
  expect([2, 3, 1].map(isRed)).toEqual([false, true, false]);
});

test('what was gained flies to its counter, and where none can be seen a purse takes it', async () => {
  await login();
  const gold = [{ id: ItemId.gold, picture: 'i2_png', from: { x: 300, y: 700 } }];
  const purses = () => stage.children.filter((part) => part instanceof Purse).map(({ numChildren }) => numChildren);
  flyHome(gold);
  expect(purses()).toEqual([]);
  await advance(2000);
  CommonUtils.showHelp({ desc: 'over all' });
  const help = (await opened<BaseUiView>('CommonHelpView'))!;
  flyHome(gold);
  // a shade leaves the counter readable
  expect(purses()).toEqual([]);
  await advance(2000);
  (help.parent as BaseUiLayer).shadowRect!.fillAlpha = 0.9;
  flyHome(gold);
  expect(purses()).toEqual([1]);
  await advance(2000);
  expect(purses()).toEqual([]);
});

test.each([false, true])('a purse covers no title, and takes what is gained while it is there: below a pop-up %s', async (isBelow) => {
  await login();
  CommonUtils.showHelp({ desc: 'over all' });
  const help = (await opened<BaseUiView>('CommonHelpView'))!;
  if (isBelow) {
    CommonUtils.showBuyChallNum({ costId: 1, price: 50 });
    await opened('CommonBuyChallNumView');
  }
  (help.parent as BaseUiLayer).shadowRect!.fillAlpha = 0.9;
  const title = help.addChild(Object.assign(new Label(), { text: 'title', ...help.fromStage(0, 0), width: 720, height: 100 }));
  const gain = (id: number) => ({ id, picture: 'i2_png', from: { x: 300, y: 700 } });
  flyHome([gain(ItemId.gold), gain(1214)]);
  await advance(100);
  flyHome([gain(1215)]);
  const purses = stage.children.filter((part) => part instanceof Purse);
  expect(purses.map(({ kind }) => kind)).toEqual([ItemId.gold, 0]);
  const [money, crate] = purses.map((purse) => ({ from: purse.toStage(0, 0), to: purse.toStage(purse.width, purse.height) }));
  expect(Math.min(money.from.y, crate.from.y)).toBeGreaterThanOrEqual(title.toStage(0, title.height).y);
  expect(crate.to.x <= money.from.x || crate.from.x >= money.to.x || crate.from.y >= money.to.y).toBe(true);
});

test('a purse covers nothing that shows when the window closes at once', async () => {
  await login();
  CommonUtils.showHelp({ desc: 'over all' });
  const help = (await opened<BaseUiView>('CommonHelpView'))!;
  (help.parent as BaseUiLayer).shadowRect!.fillAlpha = 0.9;
  flyHome([{ id: 1214, picture: 'i2_png', from: { x: 300, y: 700 } }]);
  const purse = stage.children.find((part) => part instanceof Purse)!;
  const { grpCard, grpGold } = viewOf('HomeTopView')!;
  const { x, y } = purse.toStage(0, 0);
  for (const part of [grpCard, grpGold]) {
    const end = part.toStage(part.width, part.height);
    expect(x >= end.x || y >= end.y).toBe(true);
  }
});

test('stars fill one tier after the other', () => {
  const tiers = (count: number) =>
    CommonUtils.getStarSourceArray(count).map((source) => CommonUtils.StarSource.indexOf(source)).join('');
  expect([3, 6, 8, 36].map(tiers)).toEqual(['000', '000000', '110000', '555555']);
});

test('the time of a ranking also passes while the browser hides the game', async () => {
  await startKit();
  const ranking = stage.addChild(Object.assign(new AwardPowerRank(), { skinName: 'skins.AwardPowerRankSkin' }));
  ranking.updateData('', 1, 7200);
  spend(3_600_000);
  await advance(1100);
  expect(Math.abs(ranking.leftTime - 3599)).toBeLessThanOrEqual(1);
});

test('a button is busy with what players have agreed to after a tap on it', async () => {
  await login();
  await loadView('CommonTipView');
  const button = LayerMgr.getLayer(Layer.UI_Main)!.addChild(Object.assign(new Group(), { x: 0, y: 0, width: 100, height: 50 }));
  const ask = vi.fn(() => CommonUtils.showCommonTipView({ tipStr: '60', okCallBack: () => new Promise((done) => void after(3000, done)) }));
  button.addComponent(Click).trigger = ask;
  const asked = [];
  for (const pause of [1500, 3000]) {
    tap(button);
    await advance(1000);
    const question = viewOf('CommonTipView');
    if (question) tap(question.yesBtn);
    await advance(pause);
    asked.push(ask.mock.calls.length);
  }
  tap(button);
  expect([...asked, ask.mock.calls.length]).toEqual([1, 1, 2]);
});
