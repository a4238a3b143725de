import type { DisplayObject } from './display/DisplayObject.ts';
import { DisplayEvent } from './Dispatcher.ts';

export const STAGE_RESIZE = 'stageResize';
export const ENTER_STAGE = 'enterStage';
export const LEAVE_STAGE = 'leaveStage';
export const PROPERTY = 'property';
export const RESIZED = 'resized';
export const ENDED = 'ended';
export const CHANGE = 'change';
export const ITEM_TAP = 'itemTap';
export const LINK = 'link';
export const COLLECTION = 'collection';
export const SCROLL_START = 'scrollStart';
export const SCROLL_TOUCH = 'scrollTouch';
export const SCROLL_CHANGE = 'scrollChange';
export const SCROLL_END = 'scrollEnd';
export const THROW = 'throw';
export const FOCUS_IN = 'focusIn';
export const FOCUS_OUT = 'focusOut';
export const CLIP_LOOP = 'clipLoop';
export const CLIP_END = 'clipEnd';
export const ARMATURE_END = 'armatureEnd';
export const SOUND_END = 'soundEnd';
export const SOCKET_OPEN = 'socketOpen';
export const SOCKET_DATA = 'socketData';
export const SOCKET_CLOSED = 'socketClosed';
export const SOCKET_FAILED = 'socketFailed';
export const HTTP_DONE = 'httpDone';
export const HTTP_FAILED = 'httpFailed';

export const TOUCH_BEGIN = 'touchBegin';
export const TOUCH_MOVE = 'touchMove';
export const TOUCH_END = 'touchEnd';
export const TOUCH_TAP = 'touchTap';
/** Released outside of the object that was pressed. */
export const TOUCH_OUT = 'touchOut';
export const TOUCH_CANCEL = 'touchCancel';
export const FINGER_EVENTS: ReadonlySet<string> = new Set([
  TOUCH_BEGIN, TOUCH_MOVE, TOUCH_END, TOUCH_TAP, TOUCH_OUT, TOUCH_CANCEL,
]);

/** The parent that such an event does not reach any more. */
export const risesBelow = Symbol('risesBelow');

/** A finger or the mouse. `localX` and `localY` are in the space of the object whose listener runs. */
export class FingerEvent extends DisplayEvent {
  stageX = 0;
  stageY = 0;
  touchId = 0;
  [risesBelow]: DisplayObject | undefined;

  get localX(): number {
    return (this.currentTarget as DisplayObject).fromStage(this.stageX, this.stageY).x;
  }

  get localY(): number {
    return (this.currentTarget as DisplayObject).fromStage(this.stageX, this.stageY).y;
  }
}
