import type { DisplayObject } from './display/DisplayObject.ts';
import type { Texture } from './display/Texture.ts';
import type { UiImage } from './components/UiImage.ts';
import { frameSteps } from './animation/frameSteps.ts';

/** What the framework hangs on every object's way onto the stage and off it. */
export const stageHooks: { entered(object: DisplayObject): void; left(object: DisplayObject): void } = {
  entered() {},
  left() {},
};

/** Replaceable ways of the component library. The steps answer whether something changed. */
export const uiHooks: {
  scrollStep(time: number): boolean;
  animationStep(time: number): boolean;
  fetchAsset(name: string, image: UiImage | undefined, done: (texture: Texture | undefined) => void): void;
  /** A list of skins as it was parsed, a skin as its markup. */
  fetchTheme(path: string, done: (content: any) => void): void;
} = {
  scrollStep: (time) => frameSteps.scroll(time),
  animationStep: (time) => frameSteps.animations(time),
  // `resources.ts` puts the two real ones in
  fetchAsset: (_name, _image, done) => done(undefined),
  fetchTheme: (_path, done) => done(undefined),
};
