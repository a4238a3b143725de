import { expect, test, vi } from 'vitest';
import { push } from '../../standin/game/game.ts';
import { login } from '../../standin/login.ts';
import { openUnasked, topWindow } from '../core/attention.ts';
import { OpenConfig } from '../core/gates/OpenConfig.ts';
import { route } from '../core/route.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { provideServices } from '../core/services.ts';
import { user } from '../core/user.ts';
import { loadView, openView, viewOf } from '../core/views.ts';
import { TOUCH_TAP } from '../engine/events.ts';
import { advance, rowsIn, tap } from '../engine/testing.ts';
import { HomeBottomTab } from '../core/kinds/HomeBottomTab.ts';
import { App } from '../framework/App.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { BottomNavigateView } from './BottomNavigateView.ts';
import { HomeMoreManager } from './HomeMoreManager.ts';
import { HomeViewModel } from './HomeViewModel.ts';

const { SHOP, BAG, BASE } = HomeBottomTab;

/** Beyond the time in which a second tap is dropped. */
const LATER = 700;
/** Until they have closed over the screen. */
const CLOUDS = 1000;
const BASE_MAP = 3704;
const IDLE_BATTLE = 103;

test('the middle button leads to the base and back, once a tap', async () => {
  const { scene } = await login();
  await advance(LATER);
  const bar = viewOf('BottomNavigateView')!;
  const home = HomeViewModel.getInst();
  const press = () => {
    const { norBtn, spBtn } = bar.btnBase;
    tap(spBtn.visible ? spBtn : norBtn);
  };
  press();
  await advance(LATER);
  expect([scene(), home.curClickId, home.clickIdList.at(-1)]).toEqual([SceneId.HOME, BASE, BASE]);
  press();
  await advance(LATER);
  expect([scene(), home.curClickId]).toEqual([SceneId.IDLE, 0]);
});

test.each([[150, 8, SceneId.HOME], [300, 2, SceneId.HOME], [450, 2, SceneId.HOME], [1100, 2, SceneId.IDLE], [500, 5, SceneId.HOME]])(
  'taps on the middle button %i ms apart, %i of them, end where the last one means', async (apart, count, ends) => {
    const { scene, until } = await login();
    await until(loadView('HomeBaseView'));
    await advance(LATER);
    const { btnBase } = viewOf('BottomNavigateView')!;
    const place = btnBase.toStage(btnBase.width / 2, btnBase.height / 2);
    for (let taps = 0; taps < count; taps++) {
      tap(place);
      await advance(apart);
    }
    await advance(LATER);
    expect(scene()).toBe(ends);
  },
);

test('whoever taps in a row at the bar gets where it leads; a later tap closes that', async () => {
  const { until } = await login();
  await until(loadView('BagView'));
  await advance(LATER);
  const { btnDepot } = viewOf('BottomNavigateView')!;
  for (let taps = 0; taps < 4; taps++) {
    tap(btnDepot.toStage(btnDepot.width / 2, btnDepot.height / 2));
    await advance(200);
  }
  expect(viewOf('BagView')?.stage).toBeDefined();
  await advance(LATER);
  tap(btnDepot);
  await advance(LATER);
  expect(viewOf('BagView')?.stage).toBeUndefined();
});

test('by whatever way the scene changes, the middle button leads to the other one', async () => {
  const { scene } = await login();
  await advance(LATER);
  const { norBtn } = viewOf('BottomNavigateView')!.btnBase;
  const home = HomeViewModel.getInst();
  const picture = async () => {
    await advance(LATER);
    return norBtn.source;
  };
  const [idle] = [await picture(), route(BASE_MAP)];
  expect([idle, await picture()]).toEqual(['zjm_img_jd_png', 'zjm_img_zhc_png']);
  home.openIdle();
  expect(await picture()).toBe(idle);
  // as after a report or a war
  for (const [from, to] of [[SceneId.HOME, SceneId.IDLE], [SceneId.IDLE, SceneId.HOME]]) {
    App.SceneMgr.runScene(from);
    home.switchBaseIdle();
    expect(scene()).toBe(to);
    await advance(LATER);
  }
});

test('a task of the battle leads out of the window that names it, and says so where nothing lies over the land', async () => {
  const { until } = await login();
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await until(loadView('MoraleView'));
  for (const seenFor of [LATER, 0]) {
    void openView('MoraleView');
    if (seenFor) await advance(seenFor);
    route(IDLE_BATTLE);
    await advance(LATER);
    expect([viewOf('MoraleView') !== undefined, told.mock.calls.length]).toEqual([false, 0]);
  }
  route(IDLE_BATTLE);
  expect(told).toHaveBeenCalledOnce();

  // also out of the bag over a fight that is played back, whose thing comes from the battle
  App.SceneMgr.runScene(SceneId.BATTLE);
  await advance(CLOUDS);
  await until(openView('BagView'));
  route(IDLE_BATTLE);
  expect([viewOf('BagView'), told.mock.calls.length]).toEqual([undefined, 1]);
});

test('the next great reward of the season pass is named by its first thing', async () => {
  const { role } = await login({ levels: { passed: 20 } });
  push(role, 4401, { l: 3 });
  route(BASE_MAP);
  await advance(LATER);
  expect(viewOf('HomeHeadView')!.medalTips!.descTxt.text).toMatch(/可得.+×[1-9]/);
});

test('while a report plays, the button leads to the base and back to the report', async () => {
  const { scene } = await login();
  provideServices({ reportPlayer: () => ({ playingState: true }) });
  const seen: unknown[] = [];
  for (let press = 0; press < 3; press++) {
    HomeViewModel.getInst().switchBaseIdle();
    seen.push(scene());
    await advance(LATER);
  }
  expect(seen).toEqual([SceneId.HOME, SceneId.BATTLE, SceneId.HOME]);
});

test('a red dot lies on its own button', async () => {
  // who has looked at their mails has no dot there
  await login();
  user.email.isOpenEmail = true;
  provideServices({ friend: () => ({ isRed: true }) });
  route(BASE_MAP);
  await advance(LATER);
  const { btnFriends, btnMail } = viewOf('HomeHeadView')!;
  const dots = [btnFriends, btnMail].map((button) => button.getChildByName('Reddot')?.visible);
  expect(dots).toEqual([true, false]);
});

test('where nothing can be bought, no button leads there', async () => {
  await login();
  for (const system of [71, 72]) OpenConfig.getOpenConfig(system)!.papersee = 0;
  const activityId = 5;
  const card = () => ({ activityId });
  provideServices({ monthCard: card, membershipCard: card, activityView: () => ({ availaActFacade: [], getActivityList: () => [activityId] }) });
  const shown = async (rechargeAvaiable: boolean) => {
    user.rechargeAvaiable = rechargeAvaiable;
    await advance(LATER);
    const { btnVip, btnCharge, btnMonth, btnForever } = viewOf('HomeTopView')!;
    const { btnMarket } = viewOf('BottomNavigateView')!;
    return [btnVip, btnCharge, btnMonth, btnForever, btnMarket].map(({ visible }) => visible);
  };
  expect(await shown(false)).toEqual([false, false, false, false, false]);
  expect(await shown(true)).toEqual([true, true, true, true, true]);
});

test('one tap more on the way out of a window buys nothing, however late it comes', async () => {
  await login();
  const jumpToView = vi.fn();
  provideServices({ recharge: () => ({ jumpToView, hasAllRed: false }) });
  await openView('EmailListView');
  // the login closed something, too
  await advance(2 * LATER);
  const cross = viewOf('EmailListView')!.panel.btnBack;
  const at = cross.toStage(cross.width / 2, cross.height / 2);
  tap(at);
  await advance(60);
  tap(at);
  expect([viewOf('EmailListView'), jumpToView.mock.calls.length]).toEqual([undefined, 0]);
  await advance(2 * LATER);
  tap(at);
  expect(jumpToView).not.toHaveBeenCalled();
});

test('an X leads back to the page of a button, and a tap on that means the page, too', async () => {
  const { until } = await login({ levels: { passed: 20 } });
  for (const name of ['HeroMainView', 'RecruitMainView'] as const) await until(loadView(name));
  await advance(2 * LATER);
  const { btnRosters, btnRecruit } = viewOf('BottomNavigateView')!;
  for (const button of [btnRosters, btnRecruit]) {
    tap(button.toStage(50, 50));
    await advance(LATER);
  }
  viewOf('RecruitMainView')!.closeWidget();
  await advance(450);
  tap(btnRosters.toStage(50, 50));
  await advance(LATER);
  expect(viewOf('HeroMainView')).toBeDefined();
  await advance(LATER);
  tap(btnRosters.toStage(50, 50));
  await advance(LATER);
  expect(viewOf('HeroMainView')).toBeUndefined();
});

test('a closed screen gives the highlight back to what lies below it', async () => {
  await login();
  const home = HomeViewModel.getInst();
  home.openBase();
  home.setCurClickId(SHOP);
  home.restCurClickId(SHOP);
  expect(home.curClickId).toBe(BASE);
  // a fight leads away from the base and back
  const selected = [SceneId.BATTLE, SceneId.HOME].map((scene) => {
    App.SceneMgr.runScene(scene);
    return home.curClickId;
  });
  expect(selected).toEqual([0, BASE]);
  home.openIdle();
  home.setCurClickId(BAG);
  home.restCurClickId(SHOP);
  expect(home.curClickId).toBe(BAG);
  home.restCurClickId(BAG);
  expect(home.curClickId).toBe(0);
});

test('the more menu shows what is open, and is red for that alone', async () => {
  await login();
  const more = HomeMoreManager.getInst();
  expect([...more.enterance.keys()]).toEqual([7, 9, 18, 57, 65, 67, 92, 99]);
  const all = new Map([...more.enterance].map(([id, entrance]) => [id, { ...entrance, getModel: () => ({ getReddot: () => true }) }]));
  vi.spyOn(HomeMoreManager.prototype, 'enterance', 'get').mockReturnValue(all);
  const open = more.getOpenMoreList();
  expect(more.isShowCultivateRed).toBe(open.length > 0);
  expect(more.getReddot(404)).toBe(false);
});

test.each([['HeroAvatarUpView', undefined], ['BottomMoreView', { x: 500, y: 0 }]] as const)(
  'beside %s, which a button of the bar has opened, a tap on another one leads there; one on its own only closes it', async (name, place) => {
    await login({ levels: { passed: 60 } });
    vi.spyOn(HomeViewModel.prototype, 'hasMore', 'get').mockReturnValue(name === 'BottomMoreView');
    const tapped = vi.spyOn(BottomNavigateView.prototype, 'onTouch').mockReturnValue();
    for (const [id, calls] of [[HomeBottomTab.RECRUIT, [[HomeBottomTab.RECRUIT]]], [HomeBottomTab.CULTIVATE, []]] as const) {
      tapped.mockClear();
      await openView(name, place);
      await advance(LATER);
      const button = viewOf('BottomNavigateView')!.btnList.get(id)!;
      tap(button.toStage(button.width / 2, button.height - 10));
      await advance(LATER);
      expect([viewOf(name), tapped.mock.calls]).toEqual([undefined, calls]);
    }
  },
);

test('a tap that closes a celebration does nothing else, however long it was read; the next one, or one that was on its way to the bar, gets there', async () => {
  await login({ levels: { passed: 60 } });
  const tapped = vi.spyOn(BottomNavigateView.prototype, 'onTouch').mockReturnValue();
  const tapBar = async (looked: number) => {
    tapped.mockClear();
    await advance(looked);
    tap(viewOf('BottomNavigateView')!.btnBase.toStage(50, 50));
    await advance(50);
  };
  for (const name of ['BattleResultWinView', 'RecruitResultPopView'] as const) {
    for (const looked of [2000, 3200]) {
      void openView(name, { sp: [21007], isSort: false } as never);
      await tapBar(looked);
      expect([name, looked, viewOf(name), tapped.mock.calls.length]).toEqual([name, looked, undefined, 0]);
      await tapBar(450);
      expect(tapped).toHaveBeenCalledOnce();
    }
  }
  await advance(2000);
  openUnasked(() => openView('BattleResultWinView', {} as never));
  await tapBar(200);
  expect([viewOf('BattleResultWinView') !== undefined, tapped.mock.calls.length]).toEqual([true, 1]);
});

test.each([100, 180, 250])('the last of taps %i ms apart along the bar leads on, whatever the ones before have opened', async (apart) => {
  await login({ levels: { passed: 60 } });
  user.levels.showResult = false;
  const bar = viewOf('BottomNavigateView')!;
  for (const name of ['ShopMainView', 'BagView', 'RecruitMainView', 'HeroMainView', 'BottomMoreView', 'HeroAvatarUpView'] as const) await loadView(name);
  for (const [row, name] of [
    [[bar.btnMarket, bar.btnDepot], 'BagView'],
    [[bar.btnRecruit, bar.btnMarket, bar.btnRosters], 'HeroMainView'],
    [[bar.btnDepot, bar.btnRecruit, bar.btnMarket], 'ShopMainView'],
    [[bar.btnDepot, bar.btnMarket, bar.btnDepot], 'BagView'],
    [[bar.btnCultivate, bar.btnDepot], 'BagView'],
    [[bar.btnRosters, bar.btnMarket], 'ShopMainView'],
    [[bar.btnCultivate, bar.btnRecruit, bar.btnRosters], 'HeroMainView'],
    // whoever has little to grow yet sees their commander there
    [[undefined, bar.btnCultivate, bar.btnDepot], 'BagView'],
    [[undefined, bar.btnCultivate, bar.btnRosters], 'HeroMainView'],
  ] as const) {
    for (const button of row) {
      if (!button) {
        vi.spyOn(HomeViewModel.prototype, 'hasMore', 'get').mockReturnValue(false);
        continue;
      }
      tap(button.toStage(button.width / 2, button.height / 2));
      await advance(apart);
    }
    await advance(LATER);
    expect([name, topWindow()?.constructor.name]).toEqual([name, name]);
    App.ViewMgr.leave(viewOf(name)!);
    await advance(LATER);
    expect(topWindow()).toBeUndefined();
  }
});

test('a tap on the lit button puts the menu over its page away, and the page stays', async () => {
  await login({ levels: { passed: 60 } });
  for (const name of ['BagView', 'BottomMoreView'] as const) await loadView(name);
  const { btnCultivate, btnDepot } = viewOf('BottomNavigateView')!;
  for (const [button, wait] of [[btnDepot, LATER], [btnCultivate, 800], [btnDepot, 200], [btnDepot, LATER]] as const) {
    tap(button.toStage(button.width / 2, button.height / 2));
    await advance(wait);
  }
  expect([viewOf('BottomMoreView'), topWindow()?.constructor.name]).toEqual([undefined, 'BagView']);
});

test('beside the menu over a page the page is seen as it is: the first tap closes the menu, the next one is for the page', async () => {
  await login({ levels: { passed: 60 } });
  for (const name of ['EquipMainView', 'BottomMoreView'] as const) await loadView(name);
  await openView('EquipMainView');
  await openView('BottomMoreView', { x: 500, y: 0 });
  await advance(LATER);
  const { btnWork } = viewOf('EquipMainView')!;
  const heard = vi.fn();
  btnWork.on(TOUCH_TAP, heard);
  for (const calls of [0, 1]) {
    tap(btnWork.toStage(20, 20));
    await advance(500);
    expect([viewOf('BottomMoreView'), heard.mock.calls.length]).toEqual([undefined, calls]);
  }
});

test('a quick tap along the bar also passes what its menu has just opened', async () => {
  await login({ levels: { passed: 60 } });
  for (const name of ['BagView', 'BottomMoreView', 'HeroAvatarUpView'] as const) await loadView(name);
  const { btnCultivate, btnDepot, btnRosters } = viewOf('BottomNavigateView')!;
  const middle = (button: typeof btnDepot) => button.toStage(button.width / 2, button.height / 2);
  tap(middle(btnCultivate));
  await advance(LATER);
  const [row] = rowsIn(viewOf('BottomMoreView')!.itemGrp);
  row.data = { ...row.data, clickCallBack: () => openView('HeroAvatarUpView') };
  tap(row.btn);
  await advance(180);
  expect(topWindow()?.constructor.name).toBe('HeroAvatarUpView');
  tap(middle(btnDepot));
  await advance(LATER);
  expect(topWindow()?.constructor.name).toBe('BagView');
  // later it is a window like others: a tap beside it only closes it
  await openView('HeroAvatarUpView');
  await advance(LATER);
  tap(middle(btnRosters));
  await advance(LATER);
  expect(topWindow()?.constructor.name).toBe('BagView');
});

test('a tap to a result that has just closed by itself goes through nothing that follows it', async () => {
  await login({ levels: { passed: 60 } });
  const tapped = vi.spyOn(BottomNavigateView.prototype, 'onTouch').mockReturnValue();
  await loadView('RecruitResultPopView');
  await openView('BattleResultWinView', { ob: [] } as never);
  await advance(5000);
  viewOf('BattleResultWinView')!.closeWidget();
  void openView('RecruitResultPopView', { ob: [{ k: 21007, v: '1' }], sp: [21007], isSort: false, isArrival: true } as never);
  await advance(200);
  tap(viewOf('BottomNavigateView')!.btnBase.toStage(50, 50));
  expect([viewOf('RecruitResultPopView') !== undefined, tapped.mock.calls]).toEqual([true, []]);
});

test('gains that a tap has gone through, to a button that leads elsewhere, are told by lines there', async () => {
  await login({ levels: { passed: 60 } });
  for (const name of ['GetArticleView', 'TaskMianView', 'ShopMainView'] as const) await loadView(name);
  await openView('TaskMianView');
  await advance(2000);
  const told = vi.fn();
  void openView('GetArticleView', { ob: [{ k: 2, v: '1' }] }, told);
  await advance(200);
  tap({ x: 360, y: 700 });
  route(20006);
  await advance(1000);
  expect([viewOf('GetArticleView'), viewOf('ShopMainView') !== undefined, told.mock.calls.length]).toEqual([undefined, true, 1]);
});
