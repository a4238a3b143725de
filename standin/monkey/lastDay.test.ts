/*
 * Puts one activity after another into its closed state in a simulated world and checks what the
 * client still offers there. The first test opens the activity's window, taps the coloured or
 * dotted buttons one by one, and notes those that sell, tell of the end or have a request refused.
 * The second taps nothing: it reads the model's red dot, orders the activity gone and expects a
 * new mail wherever the dot was lit. Both gather their findings in a list and compare it with an
 * empty one at the end, so one run names all the activities at fault.
 */
import { expect, test, vi } from 'vitest';
import { ActivityItemRenderer } from '../../src/activities/framework/ActivityItemRenderer.ts';
import { brought } from '../../src/core/features.ts';
import { i18n } from '../../src/core/i18n.ts';
import { route } from '../../src/core/route.ts';
import { services } from '../../src/core/services.ts';
import { socket } from '../../src/core/socket.ts';
import { user } from '../../src/core/user.ts';
import { PushButton } from '../../src/engine/components/PushButton.ts';
import { UiImage } from '../../src/engine/components/UiImage.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TOUCH_TAP } from '../../src/engine/events.ts';
import { runtime, wallTime } from '../../src/engine/loop.ts';
import { advance, nameOf, tap } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { TabButton } from '../../src/ui/tabs/TabButton.ts';
import { ToastUtils } from '../../src/ui/tips/ToastUtils.ts';
import { makeVeteran } from '../game/veteran.ts';
import { World } from '../game/World.ts';
import { enter } from '../login.ts';
import { table } from '../tables.ts';
import { newestWindow } from './everyWindow.ts';
import { isInReach, shown } from './moves.ts';
import { orderAll } from './occasions.ts';

const ACTIVITY = 20018;
/** What calls for a tap: buttons in colour, and red dots. */
const CALLS = ['com_btn_yellow_png', 'com_btn_green_png', 'com_btn_blue_png', 'zr_img_hd_png'];
/** "活动已结束" and "已结束". */
const OVER = [3528, 7093];
/** Rows of a list are alike: of each event so many buttons are tapped in any case, of the others one of a kind. */
const FIRST = 4;

/** Whoever gets a tap on it; nobody if it is grey. */
function buttonOf(object: DisplayObject): DisplayObject | undefined {
  // The innermost listener wins, but the walk goes on up to the stage: a filter, a disabled state
  // or a finished button further up still makes the whole thing count as grey.
  let button: DisplayObject | undefined;
  for (let at: DisplayObject | undefined = object; at && at !== stage; at = at.parent) {
    if (at.filters?.length || ('enabled' in at && !at.enabled) || (at instanceof PushButton && (at.isOff || at.isDone))) return undefined;
    if (!button && at.has(TOUCH_TAP)) button = at;
  }
  return button;
}

/**
 * Lays out first, because reach is judged by positions. A button with both a coloured ground and a
 * red dot is found through two marks, so the set keeps it once; marks without a usable button drop
 * out.
 */
function callingButtons(): DisplayObject[] {
  stage.layoutNow();
  const view = newestWindow();
  const marks = view ? [...shown(view)].filter((object) => object instanceof UiImage && CALLS.includes(String(object.source))) : [];
  const buttons = [...new Set(marks.flatMap((mark) => buttonOf(mark) ?? []))];
  return buttons.filter((one) => !(one instanceof TabButton) && !(one instanceof ActivityItemRenderer) && isInReach(one));
}

/** Tabs of the event's own window; those of the shared one are other events. */
function tabs(): DisplayObject[] {
  const view = newestWindow();
  return view && view.constructor.name !== 'ActivityView' ? [...shown(view)].filter((one) => one instanceof TabButton && isInReach(one)) : [];
}

test('on the last day of an event nothing is sold, and nothing calls for a tap that only tells of the end', async () => {
  const world = new World({ now: wallTime, random: () => runtime.random() });
  makeVeteran(world.role('qv_veteran', 16));
  await enter({ world, player: 'veteran' });
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const payments = vi.spyOn(services.recharge, 'rechargeReqId').mockResolvedValue(undefined as never);
  const refused: number[] = [];
  // Bound before the spy replaces it, otherwise the mock would call itself.
  const fetch = socket.fetch.bind(socket) as (opcode: number, asked: object) => Promise<unknown>;
  vi.spyOn(socket, 'fetch').mockImplementation(((opcode: number, asked: object) => fetch(opcode, asked).catch((error: unknown) => {
    // Noted and thrown again, so that the caller still meets the failure as it would in play.
    refused.push(opcode);
    throw error;
  })) as never);

  const faults: string[] = [];
  const tapped = new Set<string>();
  for (const id of Object.keys(brought.activities).map(Number)) {
    // Starts from closed windows each time, so that what one tap has opened or changed on screen
    // does not stand in the way of the next. Page 0 is what the route opens, so only later pages
    // need a tap on their tab.
    const visit = async (page: number) => {
      App.ViewMgr.closeAll();
      route(ACTIVITY, id);
      await advance(700);
      if (!page) return;
      tap(tabs()[page]);
      await advance(300);
    };
    const order = (state: string) => orderAll(world, '/activity', JSON.stringify({ id, state, seconds: 80_000 }));
    order('open');
    await advance(100);
    order('closed');
    await advance(100);
    await visit(0);
    // A window without tabs still has one page to look at.
    const pages = Math.max(1, tabs().length);
    for (let page = 0; page < pages; page++) {
      if (page) await visit(page);
      // The buttons are looked up anew in each round, since the visit after a tap builds the
      // window again and old objects would no longer be on the stage.
      for (let place = 0; place < callingButtons().length; place++) {
        const button = callingButtons()[place];
        const name = nameOf(button);
        // With place 2 in event 7 the key ends in 7, so the same button is tapped again in event
        // 8. From place 4 on it ends in "false", so one name and label is tapped once for all
        // events together.
        const kind = [name, 'label' in button && button.label, place < FIRST && id].join();
        if (tapped.has(kind)) continue;
        tapped.add(kind);
        // Opening the window may have caused tips or requests too; only what follows the tap shall
        // count.
        for (const known of [tips, payments]) known.mockClear();
        refused.length = 0;
        tap(button);
        await advance(500);
        const isOver = tips.mock.calls.some(([text]) => OVER.some((one) => text === i18n(one)));
        // Either a payment was asked for, or the tap has led to one of the two recharge windows.
        const sells = payments.mock.calls.length > 0 || /^Recharge(Main)?View$/.test(newestWindow()?.constructor.name ?? '');
        if (isOver || sells || refused.length) faults.push(`${id}: ${name} ${sells ? 'sells' : isOver ? 'tells of the end' : `is refused ${refused.join()}`}`);
        await visit(page);
      }
    }
    order('calendar');
  }
  // Guards against passing because hardly any button was found.
  expect(tapped.size).toBeGreaterThan(50);
  expect(faults).toEqual([]);
});

test('a red dot on the last day of an event calls for what can still be claimed, and comes by mail if nobody does', async () => {
  const world = new World({ now: wallTime, random: () => runtime.random() });
  const role = world.role('qv_veteran', 16);
  makeVeteran(role);
  // tickets of all draws, and what all shops want
  for (const id of Object.keys(table('item_base'))) role.parts.bag[id] = '9999';
  await enter({ world, player: 'veteran' });
  const inVain: string[] = [];
  let calling = 0;
  for (const id of Object.keys(brought.activities).map(Number)) {
    const order = (state: string) => orderAll(world, '/activity', JSON.stringify({ id, state, seconds: 80_000 }));
    order('open');
    await advance(100);
    order('closed');
    await advance(150);
    const model = user.activity.models[id as keyof typeof user.activity.models]!;
    // Dot and mail counter are both read before the event goes, as the comparison below needs the
    // state of its last day.
    const isCalling = model.reddot();
    const mails = role.parts.mail.last;
    order('gone');
    await advance(1200);
    calling += Number(isCalling);
    // If the last mail was 12 and still is 12, a lit dot has promised something that never came;
    // 13 would do.
    if (isCalling && role.parts.mail.last === mails) inVain.push(model.constructor.name);
    order('calendar');
  }
  expect(calling).toBeGreaterThan(15);
  expect(inVain).toEqual([]);
});
