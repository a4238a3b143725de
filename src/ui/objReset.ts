import type { Clip, ClipFactory } from '../engine/animation/Clip.ts';
import type { Dispatcher } from '../engine/Dispatcher.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import type { Group } from '../engine/components/Group.ts';
import { stopTweens } from '../engine/animation/tweens.ts';

// Unset sizes, centres and edges leave the place to the layout.
const CENTRES = { horizontalCenter: undefined, verticalCenter: undefined };
const EDGES = { left: undefined, right: undefined, top: undefined, bottom: undefined };
const SIZE = { width: undefined, height: undefined };
const ANCHOR = { anchorOffsetX: 0, anchorOffsetY: 0 };
const PLACE = { x: 0, y: 0 };
const SCALE = { scaleX: 1, scaleY: 1 };
// an axis that is held by a constraint takes no place
const UPRIGHT = { ...CENTRES, ...PLACE, ...SCALE, ...ANCHOR, alpha: 1, rotation: 0 };

function resetGroup(group: Group) {
  group.removeChildren();
  stopTweens(group);
  Object.assign(group, EDGES, UPRIGHT, SIZE, { layout: undefined, blendMode: 'normal' });
}

function resetClip(clip: Clip) {
  removeAllEvents(clip);
  clip.stop();
  clip.removeSelf();
  Object.assign(clip, PLACE, SCALE, { alpha: 1, data: undefined });
}

/** By what a pool has written into `ObjectPoolKey` of its objects. */
const RESETS: Record<string, (object: any) => void> = {
  image: (image) => Object.assign(image, EDGES, UPRIGHT, SIZE, {
    source: undefined, name: '', visible: true, touchEnabled: true, blendMode: 'normal', inLayout: true,
  }),
  bitmapLabel: (label) => Object.assign(label, UPRIGHT, { font: undefined, text: '' }),
  label: (label) => Object.assign(label, EDGES, UPRIGHT, SIZE, { text: '', stroke: 0, strokeColor: 0 }),
  Button: (button) => Object.assign(button, UPRIGHT, { label: '' }),
  group: resetGroup,
  FightFontGroup: resetGroup,
  HomeBtn: (button) => {
    button.name = '';
    button.setActivity(false);
  },
  RoleMc: resetClip,
  clip: resetClip,
  clipFactory: (factory: ClipFactory) => {
    factory.clearCache();
    factory.cacheOn = true;
  },
  bitmapText: (label) => {
    stopTweens(label);
    Object.assign(label, PLACE, ANCHOR, { font: undefined, lineSpacing: 0, text: '', alpha: 1 });
  },
  ModelUnit: (unit) => Object.assign(unit, CENTRES, PLACE, SCALE, ANCHOR, { alpha: 1, filters: undefined }),
};

/** Puts an object of a pool back to its defaults. Answers false when there is none. */
export function objReset(object: (DisplayObject | ClipFactory) & { ObjectPoolKey?: string } | undefined): boolean {
  if (!object) return false;
  RESETS[object.ObjectPoolKey ?? '']?.(object);
  return true;
}

/** Removes every listener, or those of one type. */
export function removeAllEvents(object: Dispatcher, type?: string): void {
  for (const capture of [true, false]) {
    for (const listener of object.listeners(capture)) {
      if (!type || listener.type === type) object.remove(listener.type, listener.fn, listener.owner, capture);
    }
  }
}
