import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { battleSpeed } from '../../battle/simulation/battleSpeed.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { loadView, provideViews, viewOf, type ViewName } from '../../core/views.ts';
import { advance, resizeWindow, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { beginErrand } from '../../framework/place.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { type LayerName, UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

const opened = vi.fn();

/**
 * Unlike a mere recorder, this calls `super.open`, since the tests need views that really open and
 * close.
 */
function viewIn(layer: LayerName) {
  @UIDef(undefined, layer)
  class View extends UIView {
    override open(argument?: unknown) {
      super.open(argument);
      opened(argument);
    }
  }
  return View;
}

const Heroes = viewIn(Layer.UI_Main);
const Bag = viewIn(Layer.UI_Main);
const Detail = viewIn(Layer.UI_Main_Pop);
const Shop = viewIn(Layer.UI_Main_Top);
const Confirm = viewIn(Layer.UI_Popup_Top);
const Battle = viewIn(Layer.Fight);
const Base = viewIn(Layer.Fight);
const Navigation = viewIn(Layer.UI_Top);
/**
 * `shown` lists names in this order, whatever the order of opening or the layers, so expected
 * lists must keep to it.
 */
const all = { Heroes, Bag, Detail, Shop, Confirm, Battle, Base, Navigation };

/** What is on the screen. */
const shown = () => Object.entries(all).filter(([, type]) => App.ViewMgr.isOpen(type)).map(([name]) => name);
const hasStatusBar = () => viewOf('StatusBar')?.stage !== undefined;

async function open(...types: (typeof Heroes)[]) {
  for (const type of types) {
    App.ViewMgr.open(type);
    await tick();
  }
  await tick();
}

beforeEach(async () => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  await login();
  const standing: Partial<Record<ViewName, typeof Battle>> = {
    BattleView: Battle, HomeBaseView: Base, BottomNavigateView: Navigation,
  };
  // The scenes open views by name, so the same classes that the tests ask about are provided under
  // the names the scenes use.
  const loaders = Object.fromEntries(Object.entries(standing).map(([name, type]) => [name, async () => ({ [name]: type })]));
  provideViews({ StatusBar: () => import('./StatusBar.ts'), ...loaders });
  await loadView('StatusBar');
  App.SceneMgr.runScene(SceneId.IDLE);
  // Long enough for the views to load and for the late closing in `later` to be over.
  await advance(200);
  return () => void vi.restoreAllMocks();
});

test('a main page takes the place of the last one and of all above it', async () => {
  await open(Heroes, Detail, Shop, Confirm);
  expect(shown()).toEqual(['Heroes', 'Detail', 'Shop', 'Confirm', 'Battle', 'Navigation']);
  // nothing covers one that is asked for again
  await open(Detail);
  expect(shown()).toEqual(['Heroes', 'Detail', 'Battle', 'Navigation']);
  await open(Bag);
  expect(shown()).toEqual(['Bag', 'Battle', 'Navigation']);
  // Detail lies in a lower layer than Confirm, so opening it takes Confirm away.
  await open(Confirm, Detail);
  expect(shown()).toEqual(['Bag', 'Detail', 'Battle', 'Navigation']);
});

test('whoever closes a page of the bottom bar is back where they were, unless they have changed the scene', async () => {
  // Only a page whose `isPlace` is true is returned to. Heroes has none of its own, so closing Bag
  // below skips it and leads to Arena.
  class Arena extends viewIn(Layer.UI_Main) {
    override isPlace() {
      return true;
    }
  }
  const pages = () => [Arena, Heroes, Bag, Shop].filter((type) => App.ViewMgr.isOpen(type));
  const leave = async (type: typeof Bag) => {
    App.ViewMgr.getOpenView(type)!.closeWidget();
    await advance(100);
    return pages();
  };
  App.ViewMgr.open(Arena, 'mine');
  await tick();
  await open(Heroes, Bag);
  expect(pages()).toEqual([Bag]);
  expect(await leave(Bag)).toEqual([Arena]);
  // Arena comes back with the argument it was first opened with.
  expect(opened.mock.lastCall).toEqual(['mine']);
  expect(await leave(Arena)).toEqual([]);
  await open(Bag);
  expect(await leave(Bag)).toEqual([]);
  await open(Arena, Bag);
  // No tick passes before Bag closes, so Shop is the page that stays, and the way back to Arena
  // passes on to it.
  App.ViewMgr.open(Shop);
  expect(await leave(Bag)).toEqual([Shop]);
  expect(await leave(Shop)).toEqual([Arena]);
  await open(Arena, Bag);
  // The change of scene drops the way back: closing Bag no longer leads to Arena.
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(200);
  await open(Bag);
  expect(await leave(Bag)).toEqual([]);
});

test('the status bar shows as long as there is a main page or one over it', async () => {
  expect(hasStatusBar()).toBe(false);
  await open(Heroes, Detail);
  expect(hasStatusBar()).toBe(true);
  App.ViewMgr.close(Heroes);
  expect(hasStatusBar()).toBe(true);
  App.ViewMgr.close(Detail);
  expect(hasStatusBar()).toBe(false);
  await open(Detail);
  App.SceneMgr.runScene(SceneId.HOME);
  expect(hasStatusBar()).toBe(false);
});

test('the standing views are made once, and the scenes exchange them', async () => {
  const battle = App.ViewMgr.getOpenView(Battle);
  App.SceneMgr.runScene(SceneId.HOME);
  // Shorter than the ticks that `later` waits, so the battlefield still stands beside the base;
  // after 200 ms more it is closed.
  await advance(35);
  expect(shown()).toEqual(['Battle', 'Base', 'Navigation']);
  await advance(200);
  expect(shown()).toEqual(['Base', 'Navigation']);
  App.SceneMgr.runScene(SceneId.IDLE);
  // left before the views of the other scene would have closed
  App.SceneMgr.runScene(SceneId.HOME);
  // Each stay has its own symbol, so what the short stay at home had put off no longer runs and
  // can't close the battlefield.
  App.SceneMgr.runScene(SceneId.IDLE);
  await advance(200);
  expect(shown()).toEqual(['Battle', 'Navigation']);
  // The same object, not just the same class: the view was never made anew.
  expect(App.ViewMgr.getOpenView(Battle)).toBe(battle);
});

test('a map is all that is drawn: neither base nor battlefield stay below it', async () => {
  App.SceneMgr.runScene(SceneId.GUNFIGHT);
  await advance(200);
  expect(shown()).not.toContain('Battle');
  App.SceneMgr.runScene(SceneId.IDLE);
  await advance(200);
  expect(shown()).toEqual(['Battle', 'Navigation']);
});

test('no button opens a window over a story that begins', () => {
  App.SceneMgr.runScene(SceneId.STORY);
  // Checked without waiting: the story closes the main screen as it is entered, not some ticks
  // later.
  expect(shown()).toEqual([]);
});

test('a pop-up that a change of scene took off comes back with its new argument', async () => {
  App.ViewMgr.open(Confirm, 'old');
  await tick();
  App.SceneMgr.runScene(SceneId.HOME);
  // Leaving a scene detaches the upper layers, the one for pop-ups among them.
  expect(shown()).not.toContain('Confirm');
  App.ViewMgr.open(Confirm, 'new');
  expect(opened.mock.lastCall).toEqual(['new']);
  expect(shown()).toContain('Confirm');
});

test('a temporary speed holds in the idle battle alone, and comes back with it', () => {
  const speeds = () => [battleSpeed.getTimeScale(), battleSpeed.timeScale];
  battleSpeed.curTimeScale = 3;
  services.battle.setBattleSpeed(3);
  App.SceneMgr.runScene(SceneId.HOME);
  // The scene puts in the other speed, 1, but leaves `curTimeScale` at 3, from which the return
  // restores it.
  expect([speeds(), services.battle.isBackground()]).toEqual([[1, 1], true]);
  App.SceneMgr.runScene(SceneId.IDLE);
  expect([speeds(), services.battle.isBackground()]).toEqual([[3, 3], false]);
});

test('a replay that is left behind its clouds opens nothing', async () => {
  const clear = vi.spyOn(services.battle, 'clearBattle');
  App.SceneMgr.runScene(SceneId.BATTLE);
  // The clouds haven't closed after 700 ms, but have after 900. The 500 ms in the next scene pass
  // that moment, and the action is dropped because the stay is another one.
  await advance(700);
  App.SceneMgr.runScene(SceneId.IDLE);
  await advance(500);
  expect(clear).not.toHaveBeenCalled();
  App.SceneMgr.runScene(SceneId.BATTLE);
  await advance(900);
  expect(clear).toHaveBeenCalledWith(true);
  expect(services.world.reportMode).toBe(true);
  App.SceneMgr.runScene(SceneId.IDLE);
  expect(services.world.reportMode).toBe(false);
});

test('a replay has its chat, also when the player has turned to something else before it began', async () => {
  const Chat = viewIn(Layer.UI);
  provideViews({ ChatMainView: async () => ({ ChatMainView: Chat }) });
  beginErrand(false);
  App.SceneMgr.runScene(SceneId.BATTLE);
  // The chat is opened only once the clouds have closed, so the test has to wait for them.
  await advance(900);
  expect(App.ViewMgr.isOpen(Chat)).toBe(true);
});

test('very tall screens are filled at the top', async () => {
  const tips = LayerMgr.getLayer(Layer.UI_Tips)!;
  expect(tips.numChildren).toBe(0);
  resizeWindow(720, 1600);
  App.SceneMgr.runScene(SceneId.HOME);
  App.SceneMgr.runScene(SceneId.CREATE);
  expect(tips.getChildAt(0)).toMatchObject({ height: App.StageUtils.FIX_TOP });
  // `CreateScene` fits the layers twice, in `onEnter` and in `enter`, and the scene before did so
  // too; still there is just one strip.
  expect(tips.numChildren).toBe(1);
  resizeWindow(720, 1280);
  // The strip goes when a scene is entered, since that is when the layers are fitted to the
  // window.
  App.SceneMgr.runScene(SceneId.HOME);
  expect(tips.numChildren).toBe(0);
});
