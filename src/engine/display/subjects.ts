import type { DisplayObject } from './DisplayObject.ts';
import { own } from './own.ts';
import { renew } from './taps.ts';

// Rows and windows are used again: a button in them may be for one thing now, and for another one the next moment.

/**
 * What tells one thing from the next, however often its record is made anew. Counters and clocks in it change while a button
 * waits, so only what names it counts: its own key, whatever ends in "id", or the keys of the records that it holds. Things without one are all the same.
 */
function keyOf(thing: unknown, isPart = false): string {
  if (!isPart && (typeof thing === 'number' || typeof thing === 'string')) return String(thing);
  if (typeof thing !== 'object' || !thing) return '';
  const { uid, id, index, title, pos } = thing as Record<string, unknown>;
  const key = uid ?? id ?? index ?? title ?? pos;
  if (key !== undefined) return String(key);
  const ids = Object.entries(thing).filter(([name]) => /id$/i.test(name));
  if (ids.length) return ids.map(([, value]) => value).join(' ');
  return isPart ? '' : Object.values(thing).map((part) => keyOf(part, true)).filter(Boolean).join(' ');
}

/** A row or a window shows something from now on. */
export function shows(object: DisplayObject, thing: unknown) {
  if (keyOf(thing) !== keyOf(object[own].subject)) renew(object);
  object[own].subject = thing;
}

/** Players choose within a page, such as a hero in a strip: what lies in it is for that, whatever the page was opened for. */
export function showsChosen(page: DisplayObject, chosen: () => unknown) {
  page[own].chosen = chosen;
}

/** What a button is for now, as told by the row, the page and the window that hold it. */
export function subjectOf(button: DisplayObject): string {
  const keys = [];
  for (let at: DisplayObject | undefined = button; at; at = at.parent) {
    const { chosen, subject } = at[own];
    const thing = chosen ? chosen() : subject;
    if (thing !== undefined) keys.push(keyOf(thing));
  }
  return keys.join('|');
}
