import { expect, test, vi } from 'vitest';
import { push } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { LimitActivityWidget } from '../../activities/framework/LimitActivityWidget.ts';
import { ActivityConfig } from '../../activities/framework/ActivityConfig.ts';
import { provideServices, services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { App } from '../../framework/App.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { HomeIconLayout } from './HomeIconLayout.ts';

const LOGIN_REWARDS = 10008;
const ENTRANCE = 104;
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
  tap(fold);
  expect([fold.visible, icon.visible]).toEqual([true, false]);
  // too little is left to fold: the switch goes, and what it hid comes back
  TableReader.getInit('activity_init').butten = '30';
  show();
  expect([column.extraBtns.has('switch'), icon.visible]).toEqual([false, true]);
  column.getDisplay().removeSelf();
});

test('the strip of limited activities unfolds while one runs', async () => {
  await login({ levels: { passed: 20 } });
  const strip = new LimitActivityWidget();
  strip.$setSkin('skins.LimitActivityWidgetSkin');
  strip.init();
  App.StageUtils.getUIStage().addChild(strip);
  strip.update({});
  expect(strip.visible).toBe(false);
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
  strip.removeSelf();
});

test('over the battle the strip follows what the server says', async () => {
  await login({ levels: { passed: 20 } });
  await advance(1000);
  user.levels.idleInfo!.updateObject({ qe: { 1: 2 } });
  await advance(300);
  expect(viewOf('BattleView')!.grpLimitActivity.children[0]).toMatchObject({ visible: true, isVisible: true });
});
