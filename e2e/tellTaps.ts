/*
 * Follows taps by replacing `dispatch` on the prototype of all display objects, and windows by
 * comparing the open ones frame by frame. TOUCH_BEGIN notes what lies under the finger, TOUCH_TAP
 * and the wrapped triggers of `Click` settle the fate, and TOUCH_END has the line told. The notes
 * are shared by all these steps, so they hold one tap at a time.
 */
import { buttonOf, upFrom } from '../src/engine/display/hits.ts';
import { Container } from '../src/engine/display/Container.ts';
import { DisplayObject } from '../src/engine/display/DisplayObject.ts';
import { own } from '../src/engine/display/own.ts';
import type { DisplayEvent } from '../src/engine/Dispatcher.ts';
import { FingerEvent, TOUCH_BEGIN, TOUCH_END, TOUCH_TAP } from '../src/engine/events.ts';
import { now, onFrame, wallTime } from '../src/engine/loop.ts';
import { App } from '../src/framework/App.ts';
import { Click } from '../src/framework/behaviors/Click.ts';
import { BaseUiView } from '../src/framework/views/BaseUiView.ts';
import { skinOf } from '../src/framework/views/ViewDesc.ts';

type Trigger = NonNullable<Click['trigger']>;

const WORDS = 30;

/**
 * Tells of each tap which button lay under the finger and what became of it, and which windows come and go. Taps that count
 * are `+`, those that nobody gets are `-`.
 */
export function tellTaps(tell: (at: number, line: string) => void) {
  const say = (line: string, at = wallTime()) => tell(at, line);
  // Holds the wrappers themselves, so a click isn't wrapped twice, but a trigger that is set later
  // is a new function and gets wrapped at its next tap.
  const wrapped = new WeakSet<Trigger>();
  // The sign comes first and the reason after it, and the line puts the tap between them: `- busy`
  // is told as `- tap`, the place and name, then `busy`.
  let fate = '';
  let isTapping = false;
  let since = 0;
  let finger = { what: '', downAt: 0 };

  /** Who hears of the tap does something only when `Click` lets it. */
  const watch = (click: Click) => {
    const { trigger } = click;
    if (!trigger || wrapped.has(trigger)) return;
    // A trigger that runs while no tap is being dispatched gets a line of its own, as the fate may
    // by then belong to another tap.
    click.trigger = (event) => {
      if (isTapping) fate = '+';
      else say(`+ a tap that has waited, on ${nameOf(click.$owner)}`);
      return trigger(event);
    };
    wrapped.add(click.trigger);
  };

  const { dispatch } = DisplayObject.prototype;
  DisplayObject.prototype.dispatch = function (this: DisplayObject, event: DisplayEvent) {
    if (!(event instanceof FingerEvent)) return dispatch.call(this, event);
    const button = buttonOf(this);
    if (event.type === TOUCH_BEGIN) {
      const gap = Math.round(now() - since);
      since = now();
      // what it tells is as the finger found it
      const age = Math.round(now() - Math.max(...upFrom(button).map((part) => part[own].since)));
      // Named at once, because the tap may change or close what it hits before the line is told.
      // The fate stays `dropped` unless a TOUCH_TAP follows. The age counts from the latest change
      // among the button and what holds it, and is left out when it isn't finite, as the greatest
      // of no numbers is.
      finger = { what: `${Math.round(event.stageX)} ${Math.round(event.stageY)} ${nameOf(button)}`, downAt: wallTime() };
      fate = `- dropped: ${gap} ms after the last tap${Number.isFinite(age) ? `, ${age} ms after it came or changed` : ''}`;
    } else if (event.type === TOUCH_END) {
      const { what, downAt } = finger;
      // The fate is read only in the microtask, so a tap dispatched right after the finger lifts
      // still counts. The name and the time are taken before, as the next touch replaces them.
      queueMicrotask(() => say(`${fate[0]} tap ${what}${fate.slice(1)}`, downAt));
    } else if (event.type === TOUCH_TAP) {
      const clicks = upFrom(this).flatMap((part) => part.$components ?? []).filter((part) => part instanceof Click);
      clicks.forEach(watch);
      // `busy` is only a first guess: if a wrapped trigger runs during the dispatch below, it
      // turns the fate into `+`. Without any trigger there is nothing to wait for, and the tap
      // counts at once.
      fate = !button ? '- nothing to tap there' : clicks.some(({ trigger }) => trigger) ? '- busy' : '+';
      isTapping = true;
      dispatch.call(this, event);
      isTapping = false;
      return;
    }
    dispatch.call(this, event);
  };

  let open = new Set<BaseUiView>();
  onFrame(() => {
    const views = new Set([...App.ViewMgr._opens.values()].filter((view) => view.stage));
    for (const view of views) if (!open.has(view)) say(`  ${nameOf(view)} opens`);
    for (const view of open) if (!views.has(view)) say(`  ${nameOf(view)} closes`);
    open = views;
  });
}

/** Such as `BagView.btnUse "使用"`: the window, the part in it that has a name, and what players read on it. */
function nameOf(object: DisplayObject | undefined): string {
  if (!object) return 'nothing';
  const path: string[] = [];
  for (let at: DisplayObject | undefined = object; at; at = at.parent) {
    const part = at;
    // A part is called by the property under which something above it holds it. Parts without such
    // a name are left out of the path, as are keys that don't begin with a letter.
    const holder = upFrom(at.parent).find((above) => Object.values(above).includes(part));
    const name = Object.keys(holder ?? {}).find((key) => /^[a-z]/i.test(key) && (holder as any)[key] === part);
    if (part instanceof BaseUiView) {
      // The nearest window ends the path, named by its skin: `skins.AnnihilateDayTaskSkin` becomes
      // `AnnihilateDayTask`.
      path.unshift(skinOf(part.constructor)?.replace(/^skins\.|Skin$/g, '') ?? '');
      break;
    }
    if (name && name !== 'parent') path.unshift(name);
  }
  const words = object instanceof BaseUiView ? '' : wordsOf(object).join(' ').slice(0, WORDS);
  return path.join('.') + (words && ` "${words}"`);
}

function wordsOf(object: DisplayObject): string[] {
  // A hidden part hides the words of all that it holds.
  if (!object.visible) return [];
  const { text } = object as { text?: unknown };
  if (typeof text === 'string' && text) return [text];
  return object instanceof Container ? object.children.flatMap(wordsOf) : [];
}
