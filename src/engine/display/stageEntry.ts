import type { DisplayObject } from './DisplayObject.ts';
import type { Stage } from './Stage.ts';
import { ENTER_STAGE, LEAVE_STAGE } from '../events.ts';
import { stageHooks } from '../hooks.ts';
import { now } from '../loop.ts';
import { everyEntry, firstEntry, own } from './own.ts';

// The way onto the stage, and off it, for an object and all inside it. A step that fails is
// reported, and the others still run.

/** `enteredStage` and `leftStage` are protected: they are for subclasses to override. */
interface Overridable {
  enteredStage(): void;
  leftStage(): void;
}

type Step = (object: DisplayObject) => void;

const entrySteps: Step[] = [
  (object) => {
    if (object[own].entered) return;
    object[own].entered = true;
    object[firstEntry]();
  },
  (object) => (object as unknown as Overridable).enteredStage(),
  (object) => stageHooks.entered(object),
  (object) => object[everyEntry](),
  (object) => object.dispatchEventWith(ENTER_STAGE),
];

const exitSteps: Step[] = [
  (object) => (object as unknown as Overridable).leftStage(),
  (object) => stageHooks.left(object),
  (object) => object.dispatchEventWith(LEAVE_STAGE),
];

export function enterStage(object: DisplayObject, stage: Stage) {
  const record = object[own];
  const entry = ++record.entry;
  record.stage = stage;
  record.since = now();
  if (record.lookChanged || record.childrenChanged) record.wait();
  for (const child of [...record.children]) {
    if (child.parent === object && !child.stage) enterStage(child, stage);
  }
  for (const step of entrySteps) {
    // taken off during an earlier step, or even put back since
    if (record.entry !== entry || !record.stage) return;
    attempt(step, object);
  }
}

export function leaveStage(object: DisplayObject) {
  const record = object[own];
  record.stage = undefined;
  record.since = now();
  for (const child of [...record.children]) {
    if (child.parent === object && child.stage) leaveStage(child);
  }
  for (const step of exitSteps) {
    // put back meanwhile
    if (record.stage) return;
    attempt(step, object);
  }
}

function attempt(step: Step, object: DisplayObject) {
  try {
    step(object);
  } catch (error) {
    console.error(error);
  }
}
