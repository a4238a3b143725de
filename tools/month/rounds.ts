import { commands, route, ROUTE_CUSTOM } from '../../src/core/route.ts';
import { user } from '../../src/core/user.ts';
import { UiImage } from '../../src/engine/components/UiImage.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TOUCH_TAP } from '../../src/engine/events.ts';
import { advance, nameOf, tap } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { when } from '../../standin/game/events.ts';
import { newestWindow } from '../../standin/monkey/everyWindow.ts';
import { isInReach, shown } from '../../standin/monkey/moves.ts';

const RED_DOT = 'zr_img_hd_png';
const ACTIVITY = 20018;
/** There they buy what they need and no more. */
const ARMS_SHOP = 3910;
/** What a button promises that costs no money. */
const WORTH_IT = /领取|免费|签到|补签|全部|一键|找回|参拜|膜拜|祈福|挑战|扫荡|出击|购买$|激活|合成$|升星$|突破$|升阶$|打开|使用|开启|抽|招募|研究|捐|占领|派/;
const MONEY = /^¥/;
const LEADS_AWAY = /[cC]lose|[bB]ack|Arrow|btnTip|ChatMini|btnAd |grpGold|grpDiamond/;
const TAB = /Tab/;
const FRAME_MS = 200;
const OPENS_MS = 600;
const ANSWERS_MS = 300;
/** A window can be busy for ever, and a button too. One that does nothing is left alone until the next round. */
const MOST_TAPS = 70;
const MOST_TIMES = 4;

/** How often something came or went. */
let moved = 0;
when('gained', () => moved++);
when('spent', () => moved++);

const labelOf = (object: DisplayObject) => ('label' in object && typeof object.label === 'string' ? object.label : '');

/** What a tap on the red dot's place would reach, unless it is grey. */
function buttonAt(object: DisplayObject): DisplayObject | undefined {
  for (let at: DisplayObject | undefined = object; at && at !== stage; at = at.parent) {
    if (at.filters?.length || ('enabled' in at && !at.enabled)) return undefined;
    if (at.has(TOUCH_TAP)) return at;
  }
  return undefined;
}

function worthTapping(view: DisplayObject): DisplayObject[] {
  stage.layoutNow();
  const all = [...shown(view)];
  const promising = all.filter((object) =>
    object.has(TOUCH_TAP) && WORTH_IT.test(labelOf(object)) && !MONEY.test(labelOf(object)) && buttonAt(object) === object);
  const dotted = all.flatMap((object) => (object instanceof UiImage && object.source === RED_DOT ? buttonAt(object) ?? [] : []));
  return [...new Set([...promising, ...dotted])].filter((button) => !LEADS_AWAY.test(nameOf(button)));
}

const CLOCK = /\d+:\d+(:\d+)?/g;

/** Rows of a list have the same buttons: what is written beside one tells it from the others, wherever its page opens. */
function keyOf(view: DisplayObject, button: DisplayObject) {
  const texts = [...shown(button.parent!)].flatMap((object) => ('text' in object && typeof object.text === 'string' ? object.text : []));
  return [view.constructor.name, nameOf(button), labelOf(button), TAB.test(nameOf(button)) ? '' : texts.join(' ').replace(CLOCK, '')].join('|');
}

/** How often each button was tapped in this round. */
const times = new Map<string, number>();

/** Opens a place, and takes, raises and uses all that it offers without money. False: it is open, and had nothing to offer. */
async function takeAllAt(open: () => unknown): Promise<boolean> {
  App.ViewMgr.closeAll();
  open();
  await advance(OPENS_MS, FRAME_MS);
  let view = newestWindow();
  const first = view?.constructor;
  let taps = 0;
  for (; taps < MOST_TAPS && view; view = newestWindow()) {
    const top = view;
    const isNew = (button: DisplayObject) => (times.get(keyOf(top, button)) ?? 0) < (TAB.test(nameOf(button)) ? 1 : MOST_TIMES);
    const buttons = worthTapping(top).filter(isNew);
    const tabs = buttons.filter((button) => TAB.test(nameOf(button)));
    const button = [...buttons.filter((one) => !tabs.includes(one)), ...tabs].find(isInReach);
    if (!button) {
      if (top.constructor === first) break;
      App.ViewMgr.closeView(top);
      await advance(ANSWERS_MS, FRAME_MS);
      if (newestWindow() === top) break;
      continue;
    }
    const key = keyOf(top, button);
    const before = moved;
    taps++;
    tap(button);
    await advance(ANSWERS_MS, FRAME_MS);
    const isIdle = moved === before && newestWindow() === top;
    times.set(key, (times.get(key) ?? 0) + (isIdle ? MOST_TIMES : 1));
  }
  return taps > 0 || !first;
}

/** Places that had nothing to offer are tried again after some rounds: most of them are mere lists. */
const RESTS = 4;
const resting = new Map<number, number>();

/** Goes to every place that is open, and to every event that runs. */
export async function goRound() {
  times.clear();
  const places = [...commands.keys()].filter((id) => id < ROUTE_CUSTOM && id !== ARMS_SHOP).map((place) => ({ place, event: undefined }));
  const events = Object.entries(user.activity.models).filter(([, one]) => one?.isExist).map(([id]) => ({ place: ACTIVITY, event: Number(id) }));
  for (const { place, event } of [...places, ...events]) {
    const id = event ?? place;
    const rest = resting.get(id) ?? 0;
    if (rest > 0) resting.set(id, rest - 1);
    else if (!await takeAllAt(() => route(place, event))) resting.set(id, RESTS);
  }
  App.ViewMgr.closeAll();
}
