import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { HOUR, MINUTE, push, sinceMidnight } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { World } from '../../../standin/game/World.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import type { LimitActivityItem } from '../../ui/events/LimitActivityItem.ts';
import { LimitActivityWidget } from '../../ui/events/LimitActivityWidget.ts';
import { ActivityConfig } from '../../activities/framework/ActivityConfig.ts';
import { provideServices, services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { App } from '../../framework/App.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { runtime, wallTime as engineTime } from '../../engine/loop.ts';
import { Group } from '../../engine/components/Group.ts';
import { host } from '../../engine/host.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ActivityIcon } from '../ActivityIcon.ts';
import { EdgeColumns } from '../EdgeColumns.ts';
import { HomeIconLayout } from './HomeIconLayout.ts';

const LOGIN_REWARDS = 10008;
const ENTRANCE = 104;
const FIRST_CHARGE = 102;
const SHARING = 110;
const LIMITED = 96;

test('the column shows entrances in their order, folds, and counts down', async () => {
  const { role } = await login();
  push(role, 2107, { id: LOGIN_REWARDS, rs: 3725.4, actTemp: { n: '七日登录', cd: 1 } });
  await advance(300);
  provideServices({ welfare: () => ({ isShow: () => true, getAllReds: () => false }) });
  const column = new HomeIconLayout();
  column.init();
  App.StageUtils.getUIStage().addChild(column.getDisplay());
  const rows = [101, ENTRANCE, SHARING, 192].map((id) => ActivityConfig.getEnreanceDataMsg(id)!);
  const show = () => column.updateActivities(rows);
  const shown = () => [...column._activitiesButton.keys()];
  show();
  await advance(1000);
  expect(shown()).toEqual([101, ENTRANCE]);
  vi.spyOn(platform, 'checkFuncON').mockReturnValue(true);
  show();
  expect(shown()).toEqual([101, ENTRANCE, SHARING]);
  vi.restoreAllMocks();
  expect(column.extraBtns.has('welfare')).toBe(true);
  expect(column._activitiesButton.get(ENTRANCE)!.timeTxt.text).toMatch(/^01:02:0\d$/);
  TableReader.getInit('activity_init').butten = '3';
  column.extraIconRules[0].openCheck = () => true;
  show();
  const [fold, icon] = [column.extraBtns.get('switch')!, column._activitiesButton.get(ENTRANCE)!];
  // it begins folded, also for what comes later
  expect([fold.visible, icon.visible]).toEqual([true, false]);
  // what the tutorial points at stays in sight, whatever comes
  const target = column.pointAt('welfare')!;
  Object.assign(services.guide, { handData: { target } });
  show();
  expect([target.visible, icon.visible]).toEqual([true, true]);
  services.guide.handData = undefined;
  show();
  expect([target.visible, icon.visible]).toEqual([false, false]);
  // a double tap doesn't fold it again
  tap(fold);
  await advance(150);
  tap(fold.toStage(fold.width / 2, fold.height / 2));
  expect([fold.visible, icon.visible, column.isUnfolded]).toEqual([true, true, true]);
  show();
  expect(icon.visible).toBe(true);
  await advance(600);
  tap(fold);
  expect([fold.visible, icon.visible]).toEqual([true, false]);
  // too little is left to fold: the switch goes, and what it hid comes back
  TableReader.getInit('activity_init').butten = '30';
  show();
  expect([column.extraBtns.has('switch'), icon.visible, column.isUnfolded]).toEqual([false, true, false]);
  column.getDisplay().removeSelf();
});

test('an icon has a small dot for an offer nobody has looked at, and a large one for a reward', async () => {
  await login({ levels: { passed: 100 } });
  await advance(300);
  const icons = [FIRST_CHARGE, ENTRANCE].map((id) => ActivityIcon.create(ActivityConfig.facades.get(id)!));
  expect(icons.map(({ iconReddot: { visible, scaleX } }) => [visible, scaleX < 1])).toEqual([[true, true], [true, false]]);
  icons.forEach(ActivityIcon.release);
});

test('a folded column has a dot while something free waits in it, not for what is for sale', async () => {
  await login({ levels: { passed: 100 } });
  await advance(300);
  const column = new HomeIconLayout();
  column.init();
  column.extraIconRules.splice(1);
  column.activitySwitch = true;
  const listed = vi.spyOn(services.activityView, 'availaActFacade', 'get');
  const isRed = [[FIRST_CHARGE], [FIRST_CHARGE, ENTRANCE]].map((ids) => {
    listed.mockReturnValue(ids.map((id) => ActivityConfig.getEnreanceDataMsg(id)!));
    return column.extraIconRules[0].isRed!();
  });
  listed.mockRestore();
  expect(isRed).toEqual([false, true]);
});

test('the strip of limited activities unfolds while one runs', async () => {
  await login({ levels: { passed: 100 } });
  const strip = new LimitActivityWidget();
  strip.$setSkin('skins.LimitActivityWidgetSkin');
  strip.init();
  App.StageUtils.getUIStage().addChild(strip);
  strip.update({});
  expect(strip.visible).toBe(false);
  // the day's mark unfolds it, too, until it was seen
  services.open.checkOpenRedBySystemId(LIMITED);
  await advance(100);
  strip.update({ 1: 3, 2: 1, 3: 1 });
  await advance(300);
  expect([strip.visible, strip.computerW, strip.width]).toEqual([true, 378, 32]);
  strip.update({ 1: 3, 2: 2, 3: 1 });
  await advance(300);
  expect([strip.width, strip.itemGrp.visible]).toEqual([378, true]);
  tap(strip.clickGrp);
  await advance(300);
  expect([strip.width, strip.itemGrp.visible]).toEqual([32, false]);
  expect(services.open.getRedBySystemId(LIMITED)).toBe(false);
  // who opens it reads it as long as they like
  tap(strip.clickGrp);
  await advance(10_000);
  expect(strip.width).toBe(378);
  // whoever comes back from another scene sees what lies below
  strip.removeSelf();
  App.StageUtils.getUIStage().addChild(strip);
  expect(strip.width).toBe(32);
  // the base has a strip of its own, which unfolds for news alone
  const other = new LimitActivityWidget();
  other.$setSkin('skins.LimitActivityWidgetSkin');
  other.init();
  other.update({ 1: 3, 2: 2, 3: 1 });
  expect([other.visible, other.isVisible]).toEqual([true, false]);
  other.update({ 1: 3, 2: 3, 3: 2 });
  expect(other.isVisible).toBe(true);
  strip.removeSelf();
});

test("over the battle the strip follows the events' own hours, by the server's clock and in its time zone", async () => {
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(300);
  const world = new World({ now: engineTime });
  world.ahead = -5 * HOUR;
  const { until } = await login({ levels: { passed: 400 } }, { world });
  const strip = () => viewOf('BattleView')!.grpLimitActivity.children[0] as LimitActivityWidget;
  const texts = () => rowsIn<LimitActivityItem>(strip()).map(({ stateTxt }) => stateTxt.text);
  const { wallTime } = runtime;
  let ahead = 0;
  vi.spyOn(runtime, 'wallTime').mockImplementation(() => wallTime() + ahead);
  const at = async (hour: number, minute = 0) => {
    ahead += hour * HOUR + minute * MINUTE - sinceMidnight(world.now());
    pass(world, {});
    await advance(400);
    return texts();
  };
  services.open.checkOpenRedBySystemId(LIMITED);
  expect(await at(9)).toEqual(['12:00 开启', '10:00 开启', '20:00 开启', '19:00 开启']);
  expect(await at(13)).toEqual(['进行中', '18:00 开启', '20:00 开启', '19:00 开启']);
  // it covers no enemies by itself: a dot tells that something runs
  const dot = strip().clickGrp.getComponent(Reddot)!.redPoint;
  expect([strip().isVisible, dot.visible]).toEqual([false, true]);
  for (const isVisible of [true, false]) {
    tap(strip().clickGrp);
    await advance(400);
    expect([strip().isVisible, dot.visible]).toEqual([isVisible, true]);
  }
  await until(user.levels.execute(3531));
  await advance(400);
  expect(strip()).toMatchObject({ visible: true, isVisible: false });
  expect(await at(14, 5)).toEqual(['20:00 开启', '18:00 开启', '20:00 开启', '19:00 开启']);
  expect(dot.visible).toBe(false);
  expect(await at(19, 2)).toEqual(['20:00 开启', '进行中', '20:00 开启', '进行中']);
  expect(await at(21)).toEqual(['进行中', '已结束', '已结束', '已结束']);
  expect(await at(22, 1)).toEqual(['已结束', '已结束', '已结束', '已结束']);
  const hours = TableReader.row('dragon_limitedactivities', 1)!.time.split(';').map((run) => run.replace('|', '~'));
  expect(services.spaceTime.openTime).toContain(hours.join(' '));
});

test('unfolded entrances keep their places, whatever comes or goes; folding puts them in order', async () => {
  await login();
  const column = new HomeIconLayout();
  column.init();
  App.StageUtils.getUIStage().addChild(column.getDisplay());
  TableReader.getInit('activity_init').butten = '1';
  const show = async (...ids: number[]) => {
    column.updateActivities(ids.map((id) => ActivityConfig.getEnreanceDataMsg(id)!));
    await advance(300);
    return [101, FIRST_CHARGE, ENTRANCE, 107].map((id) => column._activitiesButton.get(id)).map((icon) => (icon?.visible ? `${icon.x},${icon.y}` : ''));
  };
  await show(FIRST_CHARGE, ENTRANCE, 107);
  tap(column.extraBtns.get('switch')!);
  const before = await show(FIRST_CHARGE, ENTRANCE, 107);
  const after = await show(101, FIRST_CHARGE, 107);
  expect(after).toEqual([expect.stringMatching(/,/), before[1], '', before[3]]);
  column.fold();
  await advance(1000);
  tap(column.extraBtns.get('switch')!);
  expect(await show(101, FIRST_CHARGE, 107)).not.toEqual(after);
  // too few for a switch: nothing folds them any more
  TableReader.getInit('activity_init').butten = '99';
  await show(FIRST_CHARGE, 107);
  expect(column.getDisplay().children.filter(({ visible }) => !visible)).toEqual([]);
});

test('a new entrance pushes the others along, and takes no tap that was meant for one of them', async () => {
  await login();
  const column = Object.assign(new Group(), { width: 300, height: 100, layout: new EdgeColumns({ columns: 3, gapH: 10 }) });
  const tapped: string[] = [];
  const button = (name: string) => {
    const made = Object.assign(new Group(), { width: 80, height: 80, touchEnabled: true });
    made.on(TOUCH_TAP, () => void tapped.push(name));
    return made;
  };
  viewOf('BattleView')!.addChild(column);
  column.y = 500;
  column.addChild(button('sign-in'));
  await advance(1000);
  const at = column.toStage(260, 40);
  column.addChildAt(button('offer'), 0);
  await advance(100);
  tap(at);
  expect(tapped).toEqual([]);
  await advance(1000);
  tap(at);
  expect(tapped).toEqual(['offer']);
  // what came behind a window is seen when that has closed
  await openView('BagView');
  await advance(1000);
  column.addChildAt(button('news'), 0);
  await advance(1000);
  closeView('BagView');
  await advance(200);
  tap(at);
  expect(tapped).toEqual(['offer']);
  await advance(1000);
  tap(at);
  expect(tapped).toEqual(['offer', 'news']);
  column.removeSelf();
});

test('in the base a tap just beside an entrance is meant for it, who comes back from it finds the list as it was, and a tap far from all of them folds it', async () => {
  const isMobile = vi.spyOn(host, 'isMobile', 'get').mockReturnValue(true);
  await login({ levels: { passed: 100 } });
  await openView('HomeHeadView');
  await advance(1000);
  const { actIconLayout: column, rectVeil } = viewOf('HomeHeadView')!;
  const entered = vi.spyOn(services.activity, 'enterActivity').mockImplementation(() => void openView('AirdropBuffTipsView', { bid: 1, bcd: 9 }));
  tap(column.extraBtns.get('switch')!);
  await advance(1000);
  expect([column.isTray, rectVeil.visible]).toEqual([true, true]);
  const [icon] = column._activitiesButton.values();
  tap(icon.toStage(-3, icon.height / 2));
  await advance(500);
  closeView('AirdropBuffTipsView');
  await advance(1000);
  expect([entered.mock.lastCall, column.isUnfolded]).toEqual([[icon.data!.enterId], true]);
  tap({ x: 360, y: 900 });
  await advance(100);
  expect([entered.mock.calls.length, column.isUnfolded]).toEqual([1, false]);
  // whoever comes back from another scene sees the base
  tap(column.extraBtns.get('switch')!);
  await advance(1000);
  closeView('HomeHeadView');
  await openView('HomeHeadView');
  await advance(500);
  expect(viewOf('HomeHeadView')!.rectVeil.visible).toBe(false);
  isMobile.mockRestore();
});
