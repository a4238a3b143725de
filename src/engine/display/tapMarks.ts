import type { DisplayObject } from './DisplayObject.ts';
import { AIMED_MS } from './hits.ts';
import { now } from '../loop.ts';
import { own } from './own.ts';
import { REACTION_MS } from './taps.ts';

// What parts of the screen say of the taps on them; `taps.ts` goes by it.

/** Each tap of a row is meant to pay anew, such as for one level more. */
export function paysInRows(object: DisplayObject, does = true) {
  object[own].paysInRows = does;
}

/** For gifts and single steps, such as one level: a row of taps that has closed a window goes on with the next one. */
export function goesOnInRows(object: DisplayObject, does = true) {
  object[own].goesOnInRows = does;
}

/** For gifts in a list: a row of taps takes one after the other, also below a window that `letsGiftsThrough`. */
export function givesInRows(object: DisplayObject, does = true) {
  object[own].givesInRows = does;
}

/** It shows what a gift has brought: the row of taps goes on through it, and takes the next one. */
export function letsGiftsThrough(window: DisplayObject) {
  window[own].letsGiftsThrough = true;
}

/** For what costs nothing and is tapped fast from the first moment on, such as shots at the enemy; who claims gifts so looks up sooner than who shoots. */
export function takesEveryTap(object: DisplayObject, isOpen = true, isShot = isOpen) {
  Object.assign(object[own], { isOpen, isShot });
}

/** A window has come to the front: taps along a bar that it covers may still be on their way. Nobody aims at a celebration, which a tap only closes. Around a pop-up the bar is seen, and its own buttons take their taps. */
export function opensOver(window: DisplayObject, isCelebration = false, isPopUp = false) {
  Object.assign(window[own], { opened: now(), unseenFor: isCelebration ? AIMED_MS : REACTION_MS, isPopUp });
}

/** Players tap along it fast: each tap gets to its button, though the last one's window has just covered that. A menu of the bar leads back to it. */
export function isTappedAlong(bar: DisplayObject, menu = bar) {
  menu[own].bar = bar;
}

/** It closes a window, and does nothing else: a row of taps that has closed one goes on with the next, as soon as that can be seen. */
export function leadsOut(object: DisplayObject) {
  object[own].isExit = true;
}

/** It shows another page of its window: players have gone on to something else there. */
export function turnsPages(tab: DisplayObject) {
  tab[own].isTab = true;
}

/** What a tap on it has asked for is on its way. */
export function isAsking(button: DisplayObject, does: boolean) {
  button[own].isAsking = does;
}

/** It lies where windows above it have their X, or where stories and celebrations are tapped away. */
export function liesBelowExits(object: DisplayObject) {
  object[own].isBelowExits = true;
}

/** It belongs to what has come, such as the shade under a window. */
export function comesWith(object: DisplayObject, other: DisplayObject) {
  object[own].belongsTo = other;
}
