import { beforeEach, expect, test, vi } from 'vitest';
import { runCommand } from '../../standin/game/commands.ts';
import type { World } from '../../standin/game/World.ts';
import { login } from '../../standin/login.ts';
import { BagPage } from '../core/items/Item.ts';
import { openUnasked } from '../core/attention.ts';
import { services } from '../core/services.ts';
import { isStillHere, socket } from '../core/socket.ts';
import { layerViews, viewsIn, WINDOW_LAYERS } from '../core/layerViews.ts';
import { loadView, openView, viewOf } from '../core/views.ts';
import { goesToFight, returnsFromFight, staysAway, stepAside } from '../core/wayBack.ts';
import { Rect } from '../engine/components/Rect.ts';
import { stage } from '../engine/display/Stage.ts';
import { TOUCH_TAP } from '../engine/events.ts';
import { advance, rowsIn, tap } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { beginErrand } from '../framework/place.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';
import { MechaPage } from '../growth/mecha/mechaKinds.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import type { GameInnerTabPrefab } from '../ui/tabs/GameInnerTabPrefab.ts';
import { TabButton } from '../ui/tabs/TabButton.ts';
import { Layer } from '../ui/views/Layer.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { UIView } from '../ui/views/UIView.ts';
import { ROLE } from './catchUp.ts';
import { detach } from './GameViewStrategy.ts';

const REPLY_MS = 2500;
/** Anything else that the server tells. */
const ARENA = 3658;
let world: World;
const opened = vi.fn();

/** It has a button that leads on. */
class Leading extends UIView {
  readonly button = this.addChild(Object.assign(new Rect(), { width: 100, height: 100, touchEnabled: true }));

  protected override init() {
    this.button.y = 200 + 150 * [...WINDOW_LAYERS, Layer.UI_Top].indexOf(this.getDesc()!.layer);
  }

  override open(argument?: unknown) {
    super.open();
    if (argument) opened(this.constructor.name, argument);
  }
}

@UIDef(undefined, Layer.UI_Top) class Bar extends Leading {}
@UIDef(undefined, Layer.UI_Main) class Bag extends Leading {}
@UIDef(undefined, Layer.UI_Main) class Heroes extends Leading {}
@UIDef(undefined, Layer.UI_Main_Top) class Mode extends Leading {}
@UIDef(undefined, Layer.UI_Popup_Top) class Tasks extends Leading {}

const windows = () => WINDOW_LAYERS.flatMap(viewsIn).map(({ constructor }) => constructor.name).join(' ');
const settle = () => advance(700);

async function open(...types: ViewClass[]) {
  for (const type of types) {
    App.ViewMgr.open(type, 'mine');
    await settle();
  }
}

/** By a tap on a button of the first one. */
async function lead(from: ViewClass<Leading>, to: ViewClass) {
  const { button } = App.ViewMgr.getOpenView(from)!;
  button.addComponent(Click).trigger = () => App.ViewMgr.open(to);
  tap(button);
  await settle();
  return windows();
}

/** Somewhere, when something happens. */
async function tapOn(happens: () => unknown) {
  await advance(300);
  tap({ x: 700, y: 1200 });
  happens();
  await settle();
}

async function turnPage() {
  const tab = App.ViewMgr.getOpenView(Bag)!.addChild(Object.assign(new TabButton(), { x: 300, y: 700 }));
  await advance(300);
  tap(tab);
  await settle();
}

/** From a place. */
async function goAndComeBack() {
  vi.spyOn(Bag.prototype, 'isPlace').mockReturnValue(true);
  await tapOn(() => App.ViewMgr.open(Heroes));
  expect([windows(), await leave(Heroes)]).toEqual(['Heroes', 'Bag']);
}

async function leave(type: ViewClass<Leading>) {
  App.ViewMgr.getOpenView(type)!.closeWidget();
  await settle();
  return windows();
}

beforeEach(async () => {
  ({ world } = await login({ levels: { passed: 900 } }));
  App.ViewMgr.closeAll();
  await settle();
  opened.mockClear();
});

test('an X leads back through all windows that have led there, as they were', async () => {
  await open(Bag, Tasks);
  expect([await lead(Tasks, Heroes), await lead(Heroes, Mode), await lead(Mode, Bag)]).toEqual(['Heroes', 'Heroes Mode', 'Bag']);
  // they are back where it began
  expect(await leave(Bag)).toBe('');

  await open(Bag, Tasks);
  opened.mockClear();
  expect([await lead(Tasks, Mode), await leave(Mode), opened.mock.lastCall]).toEqual(['Bag Mode', 'Bag Tasks', ['Tasks', 'mine']]);
  expect([await lead(Tasks, Heroes), await leave(Heroes)]).toEqual(['Heroes', 'Bag Tasks']);
  expect([await lead(Tasks, Bag), await leave(Bag), await leave(Tasks)]).toEqual(['Bag', 'Bag Tasks', 'Bag']);
});

test('players come back to the tab that they have left', async () => {
  await openView('GunFightRewardMainView');
  await settle();
  const page = () => viewOf('GunFightRewardMainView')!.itemGrp.children.find(({ visible }) => visible)?.constructor.name;
  const first = page();
  tap(viewOf('GunFightRewardMainView')!.tabView.grpBtn.children[1]);
  await settle();
  const left = page();
  stepAside('GunFightRewardMainView');
  await open(Bag);
  await leave(Bag);
  expect([first !== left, page()]).toEqual([true, left]);
});

test('players come back to the tab within a page', async () => {
  const { world } = await login({ levels: { passed: 900 } });
  runCommand(world, '/activity', '{"id":10043,"state":"open","seconds":600000}');
  await advance(1100);
  await Promise.all((['BagView', 'ActivityView', 'LaborRoadView'] as const).map(loadView));
  for (const [name, page, show] of [
    ['BagView', BagPage.fragment, () => openView('BagView', { pageId: BagPage.fragment })],
    ['ActivityView', 10043, () => services.activity.openActivity(10043)],
  ] as const) {
    void show();
    await settle();
    const strip = () => ((viewOf(name) as UIView).getTransaction().getFragment(page) as unknown as { tabView: GameInnerTabPrefab }).tabView;
    tap(strip().grpBtn.children[2]);
    stepAside(name);
    await open(Mode);
    await leave(Mode);
    expect([name, strip().currentIndex]).toEqual([name, 2]);
  }
});

test('who turns back to a page themselves has come back: the next X closes it', async () => {
  const { world } = await login({ levels: { passed: 900 } });
  for (const id of [10043, 10046]) runCommand(world, '/activity', JSON.stringify({ id, state: 'open', seconds: 600_000 }));
  await advance(1100);
  await Promise.all([loadView('ActivityView'), loadView('BagItemDetailView')]);
  for (const isBack of [false, true]) {
    services.activity.openActivity(10046);
    await settle();
    const { grpEventsTab } = viewOf('ActivityView')!;
    // the window of what is short leads to where that comes from
    ItemUtils.showDetail(4842);
    await settle();
    tap(viewOf('BagItemDetailView')!.grpLink.getChildAt(0)!);
    await settle();
    if (isBack) tap(rowsIn(grpEventsTab).find(({ data }) => data === 10046)!);
    await settle();
    viewOf('ActivityView')!.closeWidget();
    await settle();
    expect([isBack, viewOf('ActivityView')?.stage && services.activityView.section]).toEqual([isBack, isBack ? undefined : 10046]);
    App.ViewMgr.closeAll();
    await settle();
  }
});

test('players come back to the mecha and the page that they have chosen', async () => {
  const mecha = (id: number) => ({ id, tid: 50_000 + id, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [] });
  await login({ levels: { passed: 900 }, mecha: { list: { 1: mecha(1), 2: mecha(2) }, inBattle: 1 } });
  await openView('MechaMainView');
  await settle();
  services.mecha.setMechaId(2);
  viewOf('MechaMainView')!.selectView(MechaPage.MECHA_PAGE3);
  await settle();
  stepAside('MechaMainView');
  await open(Bag);
  await leave(Bag);
  expect([services.mecha.uid, viewOf('MechaMainView')!.tabView.currentId]).toEqual([2, MechaPage.MECHA_PAGE3]);
});

test('whoever goes on by the bar at the foot of the screen has left for good', async () => {
  await open(Bar, Bag, Tasks);
  expect([await lead(Bar, Heroes), await leave(Heroes)]).toEqual(['Heroes', '']);
});

test('what something else has closed is no way back, nor is what it has led to', async () => {
  for (const next of [() => open(Heroes), () => lead(Bar, Heroes)]) {
    await open(Bar, Tasks);
    expect(await lead(Tasks, Bag)).toBe('Bag');
    layerViews.clearOtherLayers();
    await settle();
    await next();
    expect(await leave(Heroes)).toBe('');
  }
  // quick taps along the bar close what has just come
  await open(Tasks);
  await lead(Tasks, Bag);
  App.ViewMgr.close(Bag);
  await lead(Bar, Heroes);
  expect(await leave(Heroes)).toBe('');
});

test('a fight leads back to where the player was, and the X on from there', async () => {
  const fight = async () => {
    goesToFight();
    App.ViewMgr.closeAll();
    detach(...WINDOW_LAYERS);
    await settle();
  };
  for (const [next, end] of [[Mode, 'Tasks'], [undefined, '']] as const) {
    await open(Tasks);
    await lead(Tasks, Mode);
    await fight();
    returnsFromFight();
    if (next) App.ViewMgr.open(next);
    await settle();
    // what opens after the next tap has nothing to do with it
    if (!next) {
      tap(stage);
      await open(Mode);
    }
    expect(await leave(Mode)).toBe(end);
    App.ViewMgr.closeAll();
    await settle();
  }
});

test('after a fight the window that it began in lies over the same ones as before, and their pages below it', async () => {
  await loadView('FriendMainView');
  await open(Bag);
  await openView('FriendMainView');
  await settle();
  await open(Tasks);
  const before = windows();
  goesToFight();
  App.ViewMgr.closeAll();
  await settle();
  returnsFromFight();
  App.ViewMgr.open(Tasks);
  await settle();
  expect([before, windows()]).toEqual(['Bag FriendMainView FriendArrayView Tasks', before]);
  // once
  App.ViewMgr.closeAll();
  await settle();
  await open(Tasks);
  expect(windows()).toBe('Tasks');
});

test('a result without a fight that was watched keeps the way', async () => {
  await loadView('CommonWarReportView');
  for (const hasLeftOne of [false, true]) {
    if (hasLeftOne) {
      // the player has gone on during that one
      await open(Heroes);
      await lead(Heroes, Bag);
      goesToFight();
      detach(...WINDOW_LAYERS);
      App.ViewMgr.closeAll();
      await settle();
    }
    await open(Tasks);
    await lead(Tasks, Mode);
    CommonUtils.showWarReport({ fr: undefined, failView: true, backCallBack: () => App.ViewMgr.open(Mode) });
    await settle();
    viewOf('CommonWarReportView')!.closeWidget();
    await settle();
    expect([hasLeftOne, await leave(Mode)]).toEqual([hasLeftOne, 'Tasks']);
    App.ViewMgr.closeAll();
    await settle();
  }
});

test('a window that a change of scene has taken off doesn’t step aside', async () => {
  await loadView('MedalMainView');
  void openView('MedalMainView');
  await settle();
  detach(...WINDOW_LAYERS);
  stepAside('MedalMainView');
  await open(Bag);
  expect(await leave(Bag)).toBe('');
});

test('whoever couldn’t be led on isn’t led back by what opens later', async () => {
  await open(Bag);
  tap(App.ViewMgr.getOpenView(Bag)!.button);
  await loadView('MedalMainView');
  void openView('MedalMainView');
  await settle();
  stepAside('MedalMainView');
  staysAway();
  await open(Mode);
  expect(await leave(Mode)).toBe('Bag');
});

test('only what the player has just asked for comes to the front', async () => {
  await open(Bag, Tasks);
  const { button } = App.ViewMgr.getOpenView(Tasks)!;
  tap(button);
  await advance(3000);
  App.ViewMgr.open(Bag);
  await settle();
  expect(windows()).toBe('Bag Tasks');
  // a slow reply brings it
  button.addComponent(Click).trigger = () => App.TimerMgr.sleep(3000).then(() => App.ViewMgr.open(Bag));
  tap(button);
  await advance(4000);
  expect(windows()).toBe('Bag');
});

test.each([
  { does: 'waits', finds: 'Bag Tasks' },
  { does: 'closes the window', act: () => leave(Bag), finds: '' },
  { does: 'goes elsewhere', act: () => open(Heroes), finds: 'Heroes' },
  { does: 'goes elsewhere and comes back', act: goAndComeBack, finds: 'Bag Tasks' },
  { does: 'opens another window over it', act: () => tapOn(() => App.ViewMgr.open(Mode)), finds: 'Bag Mode' },
  { does: 'turns to another thing in the window', act: () => App.ViewMgr.open(Bag, { id: 2 }), finds: 'Bag' },
  { does: 'turns to another page of the window', act: turnPage, finds: 'Bag' },
  { does: 'turns to another page, and taps on there', act: async () => (await turnPage(), tapOn(() => {})), finds: 'Bag' },
  { does: 'taps on, and a window comes by itself', act: () => tapOn(() => openUnasked(() => App.ViewMgr.open(Mode))), finds: 'Bag Mode Tasks' },
  { does: 'has answered a question that closes itself', asksFrom: Mode, finds: 'Bag Tasks' },
  { does: 'has answered a question, and then closes what lay below it', asksFrom: Mode, act: () => leave(Bag), finds: '' },
])('what a reply opens shows where it was asked for: the player $does', async ({ act, asksFrom = Bag, finds }) => {
  await open(Bag);
  if (asksFrom !== Bag) await open(asksFrom);
  const { button } = App.ViewMgr.getOpenView(asksFrom)!;
  world.faults.late = REPLY_MS;
  button.addComponent(Click).trigger = () => {
    if (asksFrom !== Bag) App.ViewMgr.close(asksFrom);
    return socket.fetch(ROLE).then(() => isStillHere() && App.ViewMgr.open(Tasks));
  };
  tap(button);
  await advance(50);
  await act?.();
  await advance(REPLY_MS + 100);
  expect(windows()).toBe(finds);
});

test('who taps for one thing after the other on a slow line sees the last', async () => {
  await open(Bag);
  const { button } = App.ViewMgr.getOpenView(Bag)!;
  opened.mockClear();
  world.faults.late = REPLY_MS;
  for (const [thing, asks] of [['first', ROLE], ['last', ARENA]] as const) {
    button.once(TOUCH_TAP, () => {
      beginErrand();
      void socket.fetch(asks).then(() => isStillHere() && App.ViewMgr.open(Tasks, thing));
    });
    tap(button);
    await settle();
  }
  await advance(REPLY_MS);
  expect(opened.mock.calls).toEqual([['Tasks', 'last']]);
});

test('a window that came just before the X of what lies below it goes with that, for good', async () => {
  @UIDef(undefined, Layer.UI_Popup_Top) class Cart extends UIView {}
  await open(Bag);
  await lead(Bag, Heroes);
  await open(Tasks);
  const shop = App.ViewMgr.getOpenView(Tasks)! as Tasks;
  shop.button.addComponent(Click).trigger = () => {
    App.ViewMgr.leave(shop);
    App.ViewMgr.open(Heroes);
  };
  App.ViewMgr.open(Cart);
  await advance(100);
  tap(shop.button.toStage(50, 50));
  await settle();
  expect(windows()).toBe('Heroes');
  App.ViewMgr.leave(App.ViewMgr.getOpenView(Heroes)!);
  await settle();
  expect(windows()).toBe('Bag');

  await open(Tasks);
  const { button } = App.ViewMgr.getOpenView(Tasks)! as Tasks;
  button.addComponent(Click).trigger = () => App.ViewMgr.leave(App.ViewMgr.getOpenView(Tasks)!);
  App.ViewMgr.open(Cart);
  await advance(100);
  tap(button.toStage(50, 50));
  await settle();
  expect(windows()).toBe('Bag');
});

test('a page whose button is tapped as soon as it has come stays when the window closes that this has opened', async () => {
  @UIDef(undefined, Layer.UI_Popup_Top) class Letter extends UIView {}
  App.ViewMgr.open(Tasks);
  await advance(100);
  expect(await lead(Tasks, Letter)).toBe('Tasks Letter');
  App.ViewMgr.leave(App.ViewMgr.getOpenView(Letter)!);
  await settle();
  expect(windows()).toBe('Tasks');
});
