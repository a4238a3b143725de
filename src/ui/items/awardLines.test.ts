import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { askedHere } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { now } from '../../engine/loop.ts';
import { advance, tap, resizeWindow, tick } from '../../engine/testing.ts';
import type { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { beginErrand } from '../../framework/place.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import { CommonUtils } from '../popups/CommonUtils.ts';
import { ToastUtils } from '../tips/ToastUtils.ts';
import { newestLines } from './awardLines.ts';
import type { ItemShow } from './ItemShow.ts';
import { ItemUtils } from './ItemUtils.ts';

test('gains are told in the middle of the battlefield, beside a window’s title one below the other, and after a celebration', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(loadView('VipProtEffectView'));
  let item = 0;
  const tell = () => {
    ItemUtils.showItems([{ k: ++item, v: '1' }]);
    return newestLines()!;
  };
  const early = tell();
  expect(early.y).toBe(App.StageUtils.getHeight() / 2);
  await until(openView('IdleAwardsView'));
  await advance(50);
  expect(early.y).toBeLessThan(150);
  await advance(2000);
  const [first, second] = [tell(), tell()];
  expect([first.y < 150, second.y - first.y >= 45]).toEqual([true, true]);

  void openView('VipProtEffectView', 7);
  const third = tell();
  await advance(2000);
  expect([first, third].map(({ stage, visible }) => stage !== undefined && visible)).toEqual([false, false]);
  closeView('VipProtEffectView');
  await advance(1000);
  expect([first, third].map(({ stage, visible }) => stage !== undefined && visible)).toEqual([true, true]);
  await advance(1000);
  expect(newestLines()).toBeUndefined();
});

test('gains that a celebration has covered are read in the scene that follows it', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('VipProtEffectView', 7));
  ItemUtils.showItems([{ k: 1, v: '1' }]);
  await advance(1000);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(500);
  const lines = newestLines();
  expect([lines?.stage !== undefined, lines?.visible]).toEqual([true, true]);
});

test('what a window has told goes on in the middle of the battlefield when it closes, unless it was read; a tip steps aside for a celebration, and for a window', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(loadView('VipProtEffectView'));
  await until(openView('IdleAwardsView'));
  await advance(1000);
  for (const k of [2, 3]) ItemUtils.showItems([{ k, v: '1' }]);
  const newest = newestLines()!;
  for (let frame = 0; frame < 5; frame++) {
    await advance(16);
    expect(newest.y).toBeLessThan(250);
  }
  closeView('IdleAwardsView');
  await advance(50);
  const middle = App.StageUtils.getHeight() / 2;
  expect((newest.parent as Group).children.flatMap((holder) => (holder.visible && 'list' in holder ? holder.y : []))).toEqual([middle - 45, middle]);

  await advance(3000);
  await until(openView('IdleAwardsView'));
  await advance(1000);
  ItemUtils.showItems([{ k: 2, v: '1' }]);
  await advance(700);
  closeView('IdleAwardsView');
  await advance(50);
  expect(newestLines()).toBeUndefined();

  ToastUtils.showTipsDownToUp('阵容已更换');
  await advance(900);
  const [tip] = ToastUtils.contentList;
  expect(tip.y).toBe(middle);
  void openView('VipProtEffectView', 7);
  await advance(250);
  expect(tip.y).toBeLessThan(middle - 200);
  closeView('VipProtEffectView');
  await advance(3000);

  ToastUtils.showTipsDownToUp('礼物已送出');
  await advance(200);
  const [note] = ToastUtils.contentList;
  await until(openView('RecruitMainView'));
  await advance(400);
  const top = note.tips!.toStage(0, 0).y;
  expect([note.stage !== undefined, top < 150]).toEqual([true, true]);
});

test('neither gains nor a tip cover the money in the head of a main page', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('HeroMainView'));
  await advance(4000);
  ItemUtils.showItems([{ k: 2, v: '1' }]);
  ToastUtils.showTipsDownToUp('礼物已送出');
  await advance(900);
  const { grpMoney } = viewOf('StatusBar')!;
  const foot = grpMoney.toStage(0, grpMoney.height).y;
  for (const part of [(newestLines()!.children as ItemShow[])[0], ToastUtils.contentList[0].tips!]) {
    expect(part.toStage(0, 0).y).toBeGreaterThanOrEqual(foot - 10);
  }
});

test('a tip that is told again while it waits for its place in a window comes all the same', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('BagView'));
  await advance(4000);
  for (const pause of [100, 600]) {
    ToastUtils.showTipsDownToUp('礼物已送出');
    await advance(pause);
  }
  expect(ToastUtils.contentList).toMatchObject([{ visible: true, isAside: true }]);
});

test('tips in a window keep below the camera of a tall phone, and each in a place of its own', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  resizeWindow(720, 1560);
  App.ViewMgr.adaptViews();
  await until(loadView('BagView'));
  await until(openView('BagView'));
  await advance(4000);
  ToastUtils.showTipsDownToUp('礼物已送出');
  await advance(900);
  const { above } = App.StageUtils;
  expect(above).toBeGreaterThan(0);
  const tops = () => ToastUtils.contentList.map(({ tips }) => tips!.toStage(0, 0).y);
  const [top] = tops();
  expect(top).toBeGreaterThan(above);
  for (const text of ['3 秒后离开战场', '2 秒后离开战场', '1 秒后离开战场']) {
    ToastUtils.showTipsDownToUp(text);
    await advance(900);
    const [first, second] = tops().toSorted((a, b) => a - b);
    expect([first >= top, second - first >= 40]).toEqual([true, true]);
  }
});

test('gains are read as long as ever when another window opens', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(loadView('BagView'));
  await until(openView('RecruitMainView'));
  await advance(1500);
  const tell = (k: number) => {
    ItemUtils.showItems([{ k, v: '1' }]);
    return newestLines()!;
  };
  const early = tell(2);
  await advance(700);
  const late = tell(3);
  void openView('BagView');
  await advance(450);
  expect([early, late].map(({ stage, alpha }) => stage !== undefined && alpha)).toEqual([1, 1]);
  await advance(600);
  expect([early.stage, late.alpha]).toEqual([undefined, 1]);
});

test('equal gains that follow each other in a window are one line with their sum', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('BagView'));
  await advance(1000);
  for (const v of ['800', '900', '700']) {
    ItemUtils.showItems([{ k: 2, v }]);
    await advance(200);
  }
  const lines = newestLines()!;
  const texts = (lines.children as ItemShow[]).map(({ txtLb }) => txtLb.text);
  expect([lines.parent!.children.length, texts.length, texts[0]]).toEqual([1, 1, expect.stringContaining('2400')]);
});

test('claims that follow each other in a window name each thing once, whatever else they bring', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('BagView'));
  await advance(1000);
  for (const other of [3, 4, 1001]) {
    ItemUtils.showItems([{ k: 2, v: '10' }, { k: other, v: '1' }]);
    await advance(300);
  }
  await advance(500);
  const lines = newestLines()!;
  const texts = (lines.children as ItemShow[]).map(({ txtLb }) => txtLb.text);
  expect([lines.parent!.children.length, texts.length, texts.filter((text) => text.includes('30')).length]).toEqual([1, 4, 1]);
});

test('many gains in a window stand two in a row, each on the screen', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('BagView'));
  await advance(1000);
  ItemUtils.showItems([2, 3, 1001, 1002, 1003, 1011, 1012, 1013, 1031, 1090].map((k) => ({ k, v: '1000' })));
  await advance(1000);
  const lines = newestLines()!.children as ItemShow[];
  const rows = new Set(lines.map(({ y }) => y));
  const ends = lines.flatMap((line) => [line.toStage(0, 0).x, line.toStage(line.width, 0).x]);
  expect([lines.length, rows.size, Math.min(...ends) >= 0, Math.max(...ends) <= App.StageUtils.getWidth()]).toEqual([10, 5, true, true]);
});

test('what the idle chest brings is counted up beside its lines', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('IdleAwardsView'));
  await advance(1000);
  ItemUtils.showItems([2, 3].map((k) => ({ k, v: '1000' })));
  await advance(1000);
  const tops = (newestLines()!.children as ItemShow[]).map((line) => line.toStage(0, 0).y);
  const { labGold } = viewOf('HomeTopView')!;
  expect([tops.length, Math.min(...tops) >= labGold.toStage(0, labGold.height).y]).toEqual([2, true]);
});

test('gains stand above the title of a pop-up, side by side when they would reach it', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('IdleAwardsView'));
  await advance(1000);
  ItemUtils.showItems([2, 3, 1001, 1002, 1003, 1011].map((k) => ({ k, v: '1000' })));
  await advance(1000);
  const lines = newestLines()!.children as ItemShow[];
  const foot = Math.max(...lines.map((line) => line.toStage(0, line.height).y));
  expect([lines.length, foot <= viewOf('IdleAwardsView')!.comTop.labTitle.toStage(0, 0).y]).toEqual([6, true]);
});

test('the idle chest’s gains leave its title free, in the list that they have emptied where there is no room above', async () => {
  const { until } = await login({ levels: { passed: 55 } });
  const ids = [2, 3, 1001, 1002, 1003, 1011, 1012, 1013];
  await until(openView('IdleAwardsView'));
  await advance(1000);
  const view = viewOf('IdleAwardsView')!;
  for (let count = 1; count <= ids.length; count++) {
    const gains = ids.slice(0, count).map((k) => ({ k, v: '1000' }));
    user.levels.updateIdleAwards(gains);
    await advance(300);
    // the panel keeps its height from now on
    tap(view.labT3);
    ItemUtils.showItems(gains);
    user.levels.updateIdleAwards([]);
    await advance(900);
    const lines = newestLines()!.children as ItemShow[];
    const [top, foot] = [Math.min(...lines.map((line) => line.toStage(0, 0).y)), Math.max(...lines.map((line) => line.toStage(0, line.height).y))];
    const isClearOf = (label: Label) => foot <= label.toStage(0, 0).y || top >= label.toStage(0, label.height).y;
    expect([count, lines.length, isClearOf(view.comTop.labTitle), isClearOf(view.labEmpty)]).toEqual([count, count, true, true]);
    await advance(3000);
  }
});

test('gains are read when their icons have arrived in the bag', async () => {
  await login({ levels: { passed: 5 } });
  const row = App.StageUtils.getStage().addChild(new Group());
  row.addChild(CommIcon.create({ itemData: ItemConfig.getData(2), count: 1000 }));
  CommonUtils.propPlayAnim(row, { x: 100, y: 1200 }, 1, []);
  ItemUtils.showItems([{ k: 2, v: '1000' }]);
  await advance(800);
  expect(newestLines()!.visible).toBe(false);
  await advance(300);
  expect(newestLines()!.visible).toBe(true);
});

test('gains keep clear of the frame that a page lies over', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('RecruitMainView'));
  await advance(1500);
  ItemUtils.showItems([{ k: 2, v: '1' }]);
  expect(newestLines()!.y).toBeGreaterThan(120);
});

test('gains that were read don’t come back after a celebration, and few stand above each other on the battlefield', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(loadView('VipProtEffectView'));
  const tell = (count: number) => {
    ItemUtils.showItems(Array.from({ length: count }, () => ({ k: 2, v: '1' })));
    return newestLines()!;
  };
  const isSeen = (lines: Group) => lines.stage !== undefined && lines.visible;
  const read = tell(1);
  await advance(900);
  const unread = tell(1);
  await advance(100);
  void openView('VipProtEffectView', 7);
  await advance(1000);
  closeView('VipProtEffectView');
  await advance(700);
  expect([read, unread].map(isSeen)).toEqual([false, true]);
  await advance(3000);

  const early = tell(5);
  await advance(100);
  const late = tell(4);
  await advance(50);
  expect([early, late].map(isSeen)).toEqual([false, true]);
  await advance(1900);
  expect([isSeen(early), early.y, isSeen(late)]).toEqual([true, App.StageUtils.getHeight() / 2, false]);
});

/** More than lines tell. */
const much = (...ids: number[]) => (ids.length ? ids : [1001, 1002, 1003]).map((k) => ({ k, v: '1' }));

test('whoever has turned to another window since they asked for gains reads them there', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(loadView('GetArticleView'));
  const isThere = askedHere();
  await advance(500);
  tap({ x: 360, y: 5 });
  await until(openView('BagView'));
  await advance(300);
  const gain = async (asked: () => boolean) => {
    beginErrand(asked());
    ItemUtils.showAward(much());
    await advance(100);
    return [viewOf('GetArticleView') !== undefined, newestLines() !== undefined];
  };
  expect(await gain(isThere)).toEqual([false, true]);
  await advance(3000);
  expect(await gain(askedHere())).toEqual([true, false]);
  // nor does it open over the place that they have gone back to
  closeView('GetArticleView');
  await until(openView('BagView'));
  await advance(1000);
  tap(viewOf('BagView')!);
  const asked = askedHere();
  await advance(700);
  viewOf('BagView')!.closeWidget();
  await advance(300);
  expect(await gain(asked)).toEqual([false, true]);
});

test('gains that come at once are told together, also while their window loads', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await until(openView('BagView'));
  const told = () => viewOf('GetArticleView')!.award!.map(({ k }) => k).toSorted((a, b) => Number(a) - Number(b));
  ItemUtils.showAward(much(1001, 1002, 1003));
  await until(loadView('GetArticleView'));
  ItemUtils.showAward(much(1012, 1013, 1021));
  await advance(500);
  expect(told()).toEqual([1001, 1002, 1003, 1012, 1013, 1021]);
  closeView('GetArticleView');
  ItemUtils.showAward(much(1001, 1002, 1003));
  await advance(500);
  expect(told()).toEqual([1001, 1002, 1003]);
});

test('gains open their window where they were asked for: also for who has tapped earlier ones away, or has come back', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await Promise.all([until(loadView('GetArticleView')), until(loadView('HeroMainView')), until(openView('BagView'))]);
  const leave = async (name: 'BagView' | 'GetArticleView') => {
    await advance(1000);
    tap({ x: 360, y: 5 });
    const view = viewOf(name);
    if (view) App.ViewMgr.leave(view);
    await advance(100);
  };
  const ask = async (name: 'BagView') => {
    await advance(1000);
    tap(viewOf(name)!);
    return askedHere();
  };
  const comes = async (asked: () => boolean) => {
    beginErrand(asked());
    ItemUtils.showAward(much());
    await advance(100);
    return viewOf('GetArticleView') !== undefined;
  };
  await until(openView('CommonTipView', {}));
  await advance(1000);
  tap(viewOf('CommonTipView')!);
  const question = askedHere();
  closeView('CommonTipView');
  await tick();
  await until(openView('GetArticleView', { ob: [{ k: 2, v: '1' }] }));
  await leave('GetArticleView');
  expect([viewOf('GetArticleView'), await comes(question)]).toEqual([undefined, true]);
  closeView('GetArticleView');

  const inBag = await ask('BagView');
  await leave('BagView');
  await until(openView('BagView'));
  await advance(500);
  expect(await comes(inBag)).toBe(true);
});

test('gains whose window another page closes are read there', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await Promise.all([until(loadView('GetArticleView')), until(loadView('HeroMainView'))]);
  ItemUtils.showAward(much());
  await advance(200);
  const isShown = viewOf('GetArticleView') !== undefined;
  await until(openView('HeroMainView'));
  await advance(200);
  expect([isShown, viewOf('GetArticleView'), newestLines()?.visible]).toEqual([true, undefined, true]);
});

test('who has tapped gains away gets to the X that the next ones come over', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await Promise.all([until(loadView('GetArticleView')), until(openView('BagView'))]);
  await advance(1000);
  const bag = viewOf('BagView')!;
  tap(bag);
  const asked = askedHere();
  const askedAt = now();
  const gain = async () => {
    await advance(1500);
    beginErrand(asked());
    socket.askedAt = askedAt;
    ItemUtils.showAward(much());
    await advance(200);
  };
  await gain();
  expect(() => tap(bag.panel.btnBack)).toThrow('lies over');
  await advance(800);
  tap(viewOf('GetArticleView')!.btnClose);
  await advance(500);
  expect(viewOf('GetArticleView')).toBeUndefined();
  const { btnBack } = bag.panel;
  await gain();
  tap(btnBack.toStage(btnBack.width / 2, btnBack.height / 2));
  await advance(500);
  expect([viewOf('BagView'), viewOf('GetArticleView')]).toEqual([undefined, expect.anything()]);
});
