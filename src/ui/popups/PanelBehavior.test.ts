import { beforeEach, expect, test, vi } from 'vitest';
import { advance, tap, tick } from '../../engine/testing.ts';
import { theme } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import type { CommPopTopView } from '../../framework/widgets/CommPopTopView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { startKit } from '../testing.ts';
import { CommonUtils } from './CommonUtils.ts';
import { PanelBehavior } from './PanelBehavior.ts';
import { PopupView } from './PopupView.ts';

@UIDef('skins.TestSkin', 'UI_Popup_Top')
class Window extends PopupView {
  /** Whatever a skin calls its frame. */
  declare commonPop: CommPopTopView;

  protected override init() {
    super.init();
    this.addComponent(PanelBehavior).init('军械库');
  }
}

async function opened() {
  App.ViewMgr.open(Window);
  await advance(400);
  const view = App.ViewMgr.getOpenView(Window)!;
  const { btnClose, btnBack, btnTip } = view.commonPop;
  // their pictures don't load here
  for (const button of [btnClose, btnBack, btnTip]) Object.assign(button, { width: 60, height: 60 });
  return view;
}

beforeEach(async () => {
  await startKit();
  theme.add('<Skin width="720" height="1280"><CommPopTopView id="commonPop" width="600" height="400"/></Skin>', 'TestSkin.xml');
});

test('a frame has its title and its way out at every opening', async () => {
  for (let time = 0; time < 2; time++) {
    const { commonPop } = await opened();
    expect([commonPop.labTitle.text, commonPop.btnTip.visible]).toEqual(['军械库', false]);
    tap(commonPop.btnBack);
    expect(App.ViewMgr.isOpen(Window)).toBe(false);
  }
});

test('the skin alone can give the title', async () => {
  theme.add('<Skin width="720" height="1280"><CommPopTopView id="commonPop" titleStr="补给站" width="600" height="400"/></Skin>', 'TestSkin.xml');
  @UIDef('skins.TestSkin', 'UI_Popup_Top')
  class Depot extends PopupView {
    declare commonPop: CommPopTopView;
  }
  App.ViewMgr.open(Depot);
  await tick();
  expect(App.ViewMgr.getOpenView(Depot)!.commonPop.labTitle.text).toBe('补给站');
});

test('help is told anew at each tap, and is still there when the view comes back', async () => {
  const showHelp = vi.spyOn(CommonUtils, 'showHelp').mockReturnValue(undefined);
  let rules = 0;
  const view = await opened();
  view.getComponent(PanelBehavior)!.setTip(() => ({ desc: `${++rules}` }));
  tap(view.commonPop.btnTip);
  view.closeWidget();
  tap((await opened()).commonPop.btnTip);
  expect(showHelp.mock.calls).toEqual([[{ desc: '1' }], [{ desc: '2' }]]);
});

test('another handler takes the place of closing', async () => {
  const view = await opened();
  const leave = vi.fn();
  view.getComponent(PanelBehavior)!.init('军械库', leave);
  tap(view.commonPop.btnBack);
  expect([leave.mock.calls.length, App.ViewMgr.isOpen(Window)]).toEqual([1, true]);
});
