import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { FontLabel } from '../../engine/text/FontLabel.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { Pool } from '../../framework/data/Pool.ts';

export const POOL_SIZE = 20;

const INITIAL = {
  x: 0, y: 0, width: undefined, height: undefined, scaleX: 1, scaleY: 1, anchorOffsetX: 0, anchorOffsetY: 0,
  left: undefined, right: undefined, top: undefined, bottom: undefined,
  verticalCenter: undefined, horizontalCenter: undefined, visible: true, name: '', alpha: 1,
  rotation: 0, touchEnabled: true,
};

const newPools = () => ({
  images: new Pool<UiImage>(POOL_SIZE),
  labels: new Pool<Label>(POOL_SIZE),
  groups: new Pool<Group>(POOL_SIZE),
  fontLabels: new Map<string, Pool<FontLabel>>(),
});
let pools = newPools();
/** What lies in a pool: releasing it once more must not give it to two users. */
let released = new WeakSet<DisplayObject>();

function take<T extends DisplayObject>(pool: Pool<T> | undefined, type: new () => T): T {
  const used = pool?.get();
  if (used) released.delete(used);
  return used ?? new type();
}

function keep<T extends DisplayObject>(pool: Pool<T>, component: T) {
  Object.assign(component, INITIAL, { $timeLog: now() });
  released.add(component);
  pool.put(component);
}

/** Plain parts of displays that come and go quickly, such as floating numbers. */
export const ComponentPool = {
  getImage(source: string): UiImage {
    return Object.assign(take(pools.images, UiImage), { source });
  },

  getLabel: (): Label => take(pools.labels, Label),

  /** A label in a font made of pictures. */
  getBmpLabel(text: string | number, font: string, letterSpacing = 0, scale = 1): FontLabel {
    const label = take(pools.fontLabels.get(font), FontLabel);
    return Object.assign(label, { text, font, letterSpacing, scaleX: scale, scaleY: scale });
  },

  getGroup: (): Group => take(pools.groups, Group),

  /** A row for floating texts. */
  getClassicGroup(): Group {
    const layout = new HorizontalLayout({ gap: 10, alignH: 'center', alignV: 'middle' });
    const size = { width: 560, height: 120, scaleX: 1, scaleY: 1, anchorOffsetX: 280, anchorOffsetY: 60 };
    return Object.assign(ComponentPool.getGroup(), size, { layout });
  },

  /** Takes a container off the screen, what lies in it first, and keeps all plain parts for their next users. */
  release(component: DisplayObject): void {
    if (released.has(component)) return;
    if (component instanceof Container) releaseChildren(component);
    releaseOne(component);
  },

  $release: (component: DisplayObject) => releaseOne(component),
  $releaseGroup: (group: Group) => releaseOne(group),
};

function releaseChildren(container: Container) {
  for (let i = container.numChildren - 1; i >= 0; i--) releaseOne(container.getChildAt(i)!);
}

// classes of their own have more to them than a pool could undo: they only leave the screen
function releaseOne(component: DisplayObject) {
  if (released.has(component)) return;
  stopTweens(component);
  component.removeSelf();
  if (component.constructor === UiImage) {
    (component as UiImage).source = undefined;
    keep(pools.images, component as UiImage);
  } else if (component.constructor === FontLabel) {
    keepFontLabel(component as FontLabel);
  } else if (component.constructor === Label) {
    (component as Label).text = '';
    keep(pools.labels, component as Label);
  } else if (component.constructor === Group) {
    releaseChildren(component as Group);
    Object.assign(component, { layout: undefined, touchChildren: true });
    keep(pools.groups, component as Group);
  }
}

function keepFontLabel(label: FontLabel) {
  const font = String(label.font);
  const pool = pools.fontLabels.get(font) ?? new Pool<FontLabel>(POOL_SIZE);
  pools.fontLabels.set(font, pool);
  label.text = '';
  keep(pool, label);
}

onReset(() => {
  pools = newPools();
  released = new WeakSet();
});
