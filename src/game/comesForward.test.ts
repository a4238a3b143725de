import { expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { viewsIn, WINDOW_LAYERS } from '../core/layerViews.ts';
import type { ItemRow } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { ItemId } from '../core/items/ItemId.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { commands, route, ROUTE_CUSTOM } from '../core/route.ts';
import { services } from '../core/services.ts';
import { loadView, openView, provideViews, type ViewName, viewOf } from '../core/views.ts';
import { Group } from '../engine/components/Group.ts';
import { type Stage, stage } from '../engine/display/Stage.ts';
import { after } from '../engine/loop.ts';
import { advance, codeSettled, spend, tap } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';

const FRAME_MS = 50;

@UIDef(undefined, Layer.UI_Main_Top) class Page extends UIView {}
@UIDef(undefined, Layer.UI_Popup_Top) class PopUp extends UIView {}
const COVERS: Record<string, typeof Page | undefined> = { [Layer.UI_Main]: PopUp, [Layer.UI_Main_Top]: Page, [Layer.UI_Popup_Top]: PopUp };

/** From the lowest to the one on top. */
const windows = () => WINDOW_LAYERS.flatMap(viewsIn);
const namesOf = (views: ReturnType<typeof windows>) => views.map(({ constructor }) => constructor.name);

test('a window that is open below another one comes to the front when a place leads to it, and its page with it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await login({ levels: { passed: 900 }, player: { level: 60 } });
  const hidden: Record<number, unknown> = {};
  const tried = new Set<string>();
  const go = async (place: number) => {
    route(place);
    for (let waits = 0; waits < 2; waits++) {
      await codeSettled();
      await advance(200, FRAME_MS);
    }
  };
  const empty = async () => {
    // the window of some modes leads back to their hall
    while (windows().length) {
      App.ViewMgr.closeAll();
      await advance(100, FRAME_MS);
    }
  };
  for (const place of commands.keys()) {
    if (place >= ROUTE_CUSTOM) continue;
    await empty();
    await go(place);
    const before = namesOf(windows());
    const cover = COVERS[windows().at(-1)?.getDesc()!.layer ?? ''];
    if (!cover || tried.has(String(before))) continue;
    tried.add(String(before));
    App.ViewMgr.open(cover);
    await advance(100, FRAME_MS);
    await go(place);
    const now = windows();
    const above = namesOf(now.slice(now.findIndex((view) => view instanceof cover) + 1));
    if (String(above) !== String(before)) hidden[place] = { before, above };
  }
  expect([tried.size > 20, hidden]).toEqual([true, {}]);
});

test('a pop-up that lies below another window shows what it is wanted for now', async () => {
  await login();
  const [gold, diamond] = [ItemId.gold, ItemId.diamond].map((id) => ItemConfig.getData(id)!);
  const look = async (data: ItemRow) => {
    await openView('BagItemDetailView', { data });
    await advance(400);
    return viewOf('BagItemDetailView')!.labName.text;
  };
  await loadView('BagItemDetailView');
  expect(await look(gold)).toBe(gold.name);
  App.ViewMgr.open(PopUp);
  await advance(400);
  expect(await look(diamond)).toBe(diamond.name);
  expect(namesOf(windows())).toEqual(['PopUp', 'BagItemDetailView']);
});

test('so does a shop', async () => {
  await login({ levels: { passed: 900 }, player: { level: 60 } });
  const [first, second] = services.shop.getShopList().map(({ id }) => services.shopConfig.getShopDatas(id!)!);
  for (const shop of [first, second]) {
    await openView('ShopMainView', { shop });
    await advance(400);
    expect(viewOf('ShopMainView')!.shopId).toBe(shop.shopid);
    App.ViewMgr.open(PopUp);
    await advance(400);
  }
});

/** Taps two buttons, in some order: the code of what the first one opens comes only after that. */
async function tapBoth(name: ViewName, first: () => unknown, order = [0, 1]) {
  const { until } = await login();
  await until(loadView('BagView'));
  let come = (_code: object) => {};
  provideViews({ [name]: () => new Promise((done) => {
    come = done;
  }) });
  const buttons = [first, () => void openView('BagView')].map((open, i) => {
    const button = Object.assign(new Group(), { x: 100 + i * 300, y: 600, width: 100, height: 100 });
    button.addComponent(Click).trigger = () => {
      // phones take their time for a tap
      spend(1);
      return open();
    };
    return stage.addChild(button);
  });
  await advance(1000);
  for (const place of order) {
    tap(buttons[place]);
    await advance(500);
  }
  come({ [name]: PopUp });
  await advance(1000);
}

test('on a slow line a window doesn\'t open over the one that players have tapped for since', async () => {
  await tapBoth('ShopCartView', () => void openView('ShopCartView'));
  expect(namesOf(windows())).toEqual(['BagView']);
});

test('who leaves a page just as a window comes over it leaves that, too; what they have seen stays', async () => {
  await login({ levels: { passed: 900 }, player: { level: 60 } });
  for (const [pause, stay] of [[100, []], [400, ['PopUp']]] as const) {
    await openView('HeroMainView');
    await codeSettled();
    await advance(3000);
    const { btnClose } = viewOf('HeroMainView')!;
    const { x, y } = btnClose.toStage(btnClose.width / 2, btnClose.height / 2);
    App.ViewMgr.open(PopUp);
    await advance(pause);
    tap({ x, y });
    await advance(500);
    expect(namesOf(windows())).toEqual(stay);
  }
});

test('but whoever has tapped for it again and again sees it, whatever has come late meanwhile', async () => {
  await tapBoth('ShopCartView', () => {
    after(700, () => openView('BagView'));
    return openView('ShopCartView');
  }, [0, 0]);
  expect(namesOf(windows())).toEqual(['BagView', 'PopUp']);
});

test.each([
  ['nor when they have closed the one that they had tapped in for it', true, []],
  ['but it comes when they have closed another one', false, ['PopUp']],
])('%s', async (_, isInside, left) => {
  const { until } = await login();
  await until(loadView('BagView'));
  let come = (_code: object) => {};
  provideViews({ ShopCartView: () => new Promise((done) => {
    come = done;
  }) });
  App.ViewMgr.open(Page);
  await advance(100);
  const page = App.ViewMgr.getOpenView(Page)!;
  const button = (x: number, parent: Stage | Page, act: () => void) => {
    const made = Object.assign(new Group(), { x, y: 600, width: 100, height: 100 });
    made.addComponent(Click).trigger = act;
    return parent.addChild(made);
  };
  const slow = button(100, isInside ? page : stage, () => void openView('ShopCartView'));
  const cross = button(400, page, () => page.closeWidget());
  await advance(1000);
  tap(slow);
  await advance(700);
  tap(cross);
  await advance(500);
  come({ ShopCartView: PopUp });
  await advance(1000);
  expect(namesOf(windows())).toEqual(left);
});

test('but what a scene is made of comes, whatever players have tapped for since', async () => {
  await tapBoth('HomeBaseView', () => App.SceneMgr.runScene(SceneId.HOME));
  expect(viewOf('HomeBaseView')).toBeDefined();
});
