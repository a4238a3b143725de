import type { DisplayObject } from '../display/DisplayObject.ts';
import { frameSteps } from '../animation/frameSteps.ts';
import { own, takeWaiting, unsorted, waiting } from '../display/own.ts';
import { heightOf, widthOf } from './sizes.ts';

// The layout step of a frame: brings up to date whatever was marked since the last one, parents first.

const byDepth = (a: DisplayObject, b: DisplayObject) => a[own].depth - b[own].depth;

/** Answers whether there was anything to do. */
function layout() {
  for (const container of unsorted) container.sortChildren();
  unsorted.clear();
  if (!waiting.length) return false;
  const objects = takeWaiting();
  for (const object of objects) object[own].depth = depthOf(object);
  for (const object of objects.sort(byDepth)) if (object[own].stage) refresh(object);
  return true;
}

/** Brings the object and all inside it up to date at once, on the stage or off it. */
export function layoutNow(object: DisplayObject) {
  refresh(object);
  // by index: a list makes its rows meanwhile
  const { children } = object[own];
  for (let i = 0; i < children.length; i++) layoutNow(children[i]);
  // and those that were changed by the work on the others
  if (object[own].lookChanged || object[own].childrenChanged) refresh(object);
}

function refresh(object: DisplayObject) {
  const record = object[own];
  if (!record.lookChanged && !(record.arranger && record.childrenChanged)) return;
  try {
    if (record.sizeless) record.settle(0, 0);
    else record.settle(widthOf(object), heightOf(object));
  } catch (error) {
    console.error(error);
  }
}

function depthOf(object: DisplayObject) {
  let depth = 0;
  for (let parent = object.parent; parent; parent = parent.parent) depth++;
  return depth;
}

frameSteps.layout = layout;
