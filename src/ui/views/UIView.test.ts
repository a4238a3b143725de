import { beforeEach, expect, test, vi } from 'vitest';
import { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { theme } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { startKit } from '../testing.ts';
import { Fragment } from './Fragment.ts';
import { FragmentTransaction } from './FragmentTransaction.ts';
import { Layer } from './Layer.ts';
import { UIView } from './UIView.ts';

const [A, B, C, D] = [1, 2, 3, 4] as const;
let calls: string[] = [];

@UIDef('skins.TestSkin')
class Page extends Fragment {
  constructor(id: number) {
    super(id);
    calls.push(`make ${id}`);
  }
  protected override childrenCreated() {
    super.childrenCreated();
    this.addComponent(Click);
    calls.push(`children ${this.id}`);
  }
  override onCreateView() {
    super.onCreateView();
    calls.push(`create ${this.id}`);
  }
  override open(argument?: unknown) {
    calls.push(`open ${this.id} ${argument ?? ''}`.trim());
  }
  override close() {
    calls.push(`close ${this.id}`);
  }
  override onResume() {
    calls.push(`resume ${this.id}`);
  }
  override onDestroyView() {
    calls.push(`destroy ${this.id} ${this.getComponent(Click) ? 'with' : 'without'} components`);
    super.onDestroyView();
  }
}

@UIDef('skins.TestSkin', Layer.UI_Popup_Top)
class Window extends UIView {
  readonly container = new Group();

  override getContainer() {
    return this.container;
  }
  override hasShade() {
    return true;
  }
  protected override init() {
    calls.push('init');
    this.addChild(this.container);
  }
  override open(argument?: unknown) {
    super.open(argument);
    calls.push('open');
  }
  override close() {
    calls.push('close');
  }
}

@UIDef('skins.TestSkin', Layer.UI_Popup_Top)
class Noted extends UIView {
  note?: string;
}

/** The manager of a view with four pages. */
function pages(stackSize = 3) {
  const container = LayerMgr.getLayer(Layer.UI)!.addChild(new Group());
  const manager = new FragmentTransaction({ getContainer: () => container });
  manager.setStackSize(stackSize);
  manager.push([A, B, C, D], () => Page);
  return manager;
}

/** What happened since the last look. */
function happened() {
  return calls.splice(0);
}

beforeEach(async () => {
  await startKit();
  theme.add('<Skin width="100" height="100"/>', 'TestSkin.xml');
  calls = [];
});

test('nine layers lie over each other in their order', () => {
  const root = App.StageUtils.getUIStage();
  expect(root.children.map((child) => child.name)).toEqual([
    'Fight', 'UI', 'UI_Main', 'UI_Main_Pop', 'UI_Top', 'UI_Main_Top', 'UI_Popup_Top', 'UI_Guide', 'UI_Tips',
  ]);
});

test('a view is made ready once and opened each time; a tap beside it or its own call closes it', async () => {
  App.ViewMgr.open(Window);
  await tick();
  const view = App.ViewMgr.getOpenView(Window)!;
  expect(view.isInit()).toBe(true);
  await advance(400);
  tap(LayerMgr.getLayer(Layer.UI_Popup_Top)!.shadowRect!);
  expect(App.ViewMgr.isOpen(Window)).toBe(false);
  App.ViewMgr.open(Window);
  await tick();
  expect(App.ViewMgr.getOpenView(Window)).toBe(view);
  const { closeWidget } = view;
  closeWidget();
  closeWidget();
  expect(happened()).toEqual(['init', 'open', 'close', 'open', 'close']);
});

test('a view that opens again resumes its page, and takes it along when it is destroyed', async () => {
  App.ViewMgr.open(Window);
  await tick();
  const view = App.ViewMgr.getOpenView(Window)!;
  view.getTransaction().add(A, Page).show(A);
  view.closeWidget();
  happened();
  App.ViewMgr.open(Window);
  await tick();
  expect(happened()).toEqual(['resume 1', 'open']);
  view.destroy();
  expect(happened()).toEqual(['close 1', 'destroy 1 without components']);
});

test('a page takes the place of the one shown; the one shown is not opened again', () => {
  const manager = pages();
  manager.show(A, 'x');
  manager.show(A, 'y');
  expect(happened()).toEqual(['make 1', 'children 1', 'create 1', 'open 1 x']);
  manager.show(B);
  expect(happened()).toEqual(['close 1', 'make 2', 'children 2', 'create 2', 'open 2']);
  manager.show(A);
  expect(happened()).toEqual(['close 2', 'open 1']);
  manager.hide(A);
  manager.hide(A);
  expect(happened()).toEqual(['close 1']);
});

test('who turns to a page sees it whole', () => {
  @UIDef('skins.TestSkin')
  class Drawn extends Page {
    @observer protected drawHead() {
      calls.push('head');
    }
    @observer protected drawList() {
      calls.push('list');
    }
  }
  const manager = pages().add(A, Drawn);
  for (const id of [A, B, A]) manager.show(id);
  expect(happened().join()).toMatch(/open 1,head,list,close 1,.*open 1,head,list$/);
});

test.each([
  [3, [A, B, C, A, D], [A]],
  [1, [A, B, A], [A, B]],
  // none is kept, so a new page is dropped as soon as it is made
  [0, [A, B], [A, B]],
])('with room for %i, showing %j drops %j', (size, shown, dropped) => {
  const manager = pages(size);
  for (const id of shown) manager.show(id);
  expect(happened().filter((call) => call.startsWith('destroy')).map((call) => Number(call.split(' ')[1]))).toEqual(dropped);
});

test.each(['<Skin/>', '<Skin width="100%" height="100%"/>'])('a page of %s fills its container, also when that grows', async (skin) => {
  theme.add(skin, 'TestSkin.xml');
  const manager = pages();
  manager.show(A);
  const { parent } = manager.getFragment(A)!;
  for (const width of [300, 400]) {
    Object.assign(parent!, { width, height: 500 });
    await tick();
    expect(manager.getFragment(A)).toMatchObject({ width, height: 500 });
  }
});

test('less room drops the pages made first, the one on screen too', () => {
  const manager = pages();
  for (const id of [A, B, A]) manager.show(id);
  happened();
  manager.setStackSize(1);
  expect(happened()).toEqual(['close 1', 'destroy 1 with components']);
});

test('several pages can show side by side', () => {
  const manager = pages();
  manager.setShowLimit(2);
  for (const id of [A, B]) manager.show(id);
  expect(happened()).not.toContain('close 1');
  manager.setShowLimit(2);
  expect(happened()).toEqual(['close 1']);
});

test('mistakes change nothing on screen', () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const manager = pages();
  manager.show(A);
  happened();
  manager.show(99);
  expect(happened()).toEqual([]);
  expect(report).toHaveBeenCalled();
  expect(() => new FragmentTransaction({ getContainer: () => undefined }).add(A, Page)).toThrow('Missing container');
  expect(new FragmentTransaction({ getContainer: () => new Container() }).getFragment(A)).toBe(undefined);
});

test('a view may have nothing but a field without a value', async () => {
  App.ViewMgr.open(Noted);
  await tick();
  expect(App.ViewMgr.getOpenView(Noted)!.note).toBe(undefined);
});
