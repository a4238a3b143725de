import type { DisplayObject } from './DisplayObject.ts';
import { own } from './own.ts';
import { renew } from './taps.ts';

// Rows and windows are used again: a button in them may be for one thing now, and for another one the next moment.

/** What names a thing in a record, beside its own id: `k` is the item of an award or a price. */
const NAMES = /^(index|title|pos|k)$|id$/i;

/**
 * What tells one thing from the next, however often its record is made anew. Counters and clocks in it change while a button
 * waits, so only what names it counts: its own id, or else all names in it and in the records that it holds.
 */
function keyOf(thing: unknown, isPart = false): string {
  if (!isPart && (typeof thing === 'number' || typeof thing === 'string')) return String(thing);
  if (typeof thing !== 'object' || !thing) return '';
  const { uid, id } = thing as Record<string, unknown>;
  if (uid !== undefined || id !== undefined) return String(uid ?? id);
  return Object.entries(thing).flatMap(([name, part]) => (NAMES.test(name) ? [part] : (!isPart && keyOf(part, true)) || [])).join(' ');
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
