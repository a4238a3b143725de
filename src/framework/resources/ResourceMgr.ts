import type { Bitmap } from '../../engine/display/Bitmap.ts';
import type { FontLabel } from '../../engine/text/FontLabel.ts';
import { resources, type Sheet } from '../../engine/resources/resources.ts';
import { Texture } from '../../engine/display/Texture.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { BaseClass } from '../BaseClass.ts';
import { Log } from '../Log.ts';
import { LRU } from './LRU.ts';
import { singleton } from '../singleton.ts';
import { TimerManager } from '../timing/TimerManager.ts';

type ViewKey = number | string;

const IDLE_TIME = 24_000;

/** Knows which view uses which picture, and releases those that no view has used for a while. */
export class ResourceMgr extends BaseClass {
  /** Never released. */
  readonly PERMANENT_RES = new Set<string>();
  readonly _keepGroup = new Map<string, Set<ViewKey>>();
  readonly lru = LRU.getLRUCache(IDLE_TIME);
  /** Views go by the key of their class; otherwise by its name. */
  isViewId = false;

  setImageSource(image: UiImage, source: string, view: ViewKey) {
    image.source = source;
    this.recordRes(source, view);
    return image;
  }

  setBitmapTexture(bitmap: Bitmap, key: string, view: ViewKey) {
    return this.#setLater(bitmap, 'texture', key, view);
  }

  setBitmapTextFont(text: FontLabel, key: string, view: ViewKey) {
    return this.#setLater(text, 'font', key, view);
  }

  setBitmapLabelFont(label: FontLabel, key: string, view: ViewKey) {
    return this.#setLater(label, 'font', key, view);
  }

  /** Notes that a view uses a picture; one in a sheet counts as the sheet. */
  recordRes(name: string, view: ViewKey) {
    const key = resources.resolve(name)?.split('#', 1)[0];
    if (key) this.recordAccess(key, view);
  }

  recordAccess(key: string, view: ViewKey) {
    const views = this._keepGroup.get(key) ?? new Set();
    this._keepGroup.set(key, views);
    if (views.has(view)) return;
    views.add(view);
    this.lru.get(key);
  }

  /** The view is gone. */
  recordDelete(view: ViewKey) {
    for (const views of this._keepGroup.values()) views.delete(view);
  }

  start(period: number) {
    singleton(TimerManager).doTimer(period, 0, this.destroyRes, this);
  }

  stop() {
    singleton(TimerManager).remove(this.destroyRes, this);
  }

  destroyRes() {
    for (const [key, views] of this._keepGroup) {
      // what lies outside all views, a battle for one, may still show it
      if (views.size || this.PERMANENT_RES.has(key) || textureOf(key)?.users) continue;
      if (!this.lru.freeMemoryIfNeeded(key)) continue;
      if (resources.destroy(key)) Log.trace(`destroyRes ${key}`);
      this._keepGroup.delete(key);
    }
  }

  #setLater<K extends string, T extends { [key in K]: any }>(object: T, field: K, key: string, view: ViewKey) {
    this.recordRes(key, view);
    void resources.load(key).then((value) => {
      object[field] = value;
    });
    return object;
  }
}

/** The loaded picture of a key; of a sheet, the whole. */
export function textureOf(key: string): Texture | undefined {
  const value: Texture | Sheet | undefined = resources.get(key);
  return value instanceof Texture ? value : value?.texture;
}
