import type { DisplayObject } from './DisplayObject.ts';

/** An object with all inside it is about to leave the stage: touches on it break off. */
export function beforeLeaving(_object: DisplayObject) {}
