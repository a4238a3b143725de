import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { uiHooks } from '../../engine/hooks.ts';
import { onFrame } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import type { Texture } from '../../engine/display/Texture.ts';
import { BaseUiView } from '../views/BaseUiView.ts';
import { awaitPicture } from '../views/wholeViews.ts';
import { ResourceMgr, textureOf } from './ResourceMgr.ts';
import { singleton } from '../singleton.ts';

const GLOBAL_VIEW = '__global_view';
const original = { ...uiHooks };
let ticks = 0;
let isSlow = false;

/** Notes which view an image belongs to whenever the image asks for a picture, and whether that has come. */
export function hackAssets() {
  uiHooks.fetchAsset = (name, image, done) => {
    const view = /png|jpg/.test(name) ? viewOf(image?.parent) : undefined;
    if (!view) {
      original.fetchAsset(name, image, done);
      return;
    }
    singleton(ResourceMgr).recordRes(name, view.getDesc()!.key);
    const arrived = awaitPicture(view);
    original.fetchAsset(name, image, (texture) => {
      arrived();
      done(texture);
    });
  };
}

/** Lets scrolling and the component library's animations work on every second frame. */
export function tickSlow() {
  if (isSlow) return;
  isSlow = true;
  onFrame(() => ticks++, uiHooks);
  const isOdd = () => ticks % 2 === 1;
  uiHooks.scrollStep = (time) => isOdd() && original.scrollStep(time);
  uiHooks.animationStep = (time) => isOdd() && original.animationStep(time);
}

/** For the console: pictures that only the game as a whole holds on to, and that nothing draws now. */
export function checkNotUsingImage(): Texture[] {
  return [...singleton(ResourceMgr)._keepGroup]
    .filter(([, views]) => views.size === 1 && views.has(GLOBAL_VIEW))
    .flatMap(([key]) => {
      const texture = textureOf(key);
      return texture && !texture.users ? [texture] : [];
    });
}

/** A view without a descriptor is part of the one around it, and so are its pictures. */
function viewOf(object: DisplayObject | undefined): BaseUiView | undefined {
  for (let above = object; above; above = above.parent) {
    if (above instanceof BaseUiView && above.getDesc()) return above;
  }
  return undefined;
}

onReset(() => {
  Object.assign(uiHooks, original);
  ticks = 0;
  isSlow = false;
});
