import { Group } from '../components/Group.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT, TOUCH_TAP } from '../events.ts';
import type { Container } from './Container.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { stage } from './Stage.ts';

/** The touches that squares have heard, such as "tap a". */
export const heard: string[] = [];
const TYPES: Record<string, string> = {
  [TOUCH_BEGIN]: 'begin', [TOUCH_MOVE]: 'move', [TOUCH_END]: 'end', [TOUCH_TAP]: 'tap', [TOUCH_OUT]: 'out',
  [TOUCH_CANCEL]: 'cancel',
};

function note(this: DisplayObject, { type }: FingerEvent) {
  heard.push(`${TYPES[type]} ${this.name}`);
}

/** Has an object's touches noted. */
export function noted<T extends DisplayObject>(object: T): T {
  for (const type of Object.keys(TYPES)) object.on(type, note, object);
  return object;
}

/** A square group of 100 whose touches are noted. */
export const square = (name: string, parent: Container, place: Partial<DisplayObject> = {}): Group =>
  parent.addChild(noted(Object.assign(new Group(), { name, width: 100, height: 100 }, place)));

/** Two squares on a panel, with a gap between them; nothing was heard yet. */
export function twoSquares() {
  heard.length = 0;
  const panel = square('panel', stage, { width: 300 });
  return { panel, a: square('a', panel), b: square('b', panel, { x: 200 }) };
}
