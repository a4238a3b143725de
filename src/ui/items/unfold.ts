import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';

interface Unfolding {
  /** Stand-ins for the real ground and title while they move; light rises behind the title. */
  ground: UiImage;
  title: UiImage;
  glow: DisplayObject;
  /** What the window is about: it grows with the ground, in its own proportions. */
  contents: DisplayObject;
  /** The part of it that a real one of `rest` replaces at the end. */
  standIn?: DisplayObject;
  /** All else, which shows at the end. */
  rest: readonly DisplayObject[];
}

const GLOW = { from: -250, to: -350 };

/**
 * The entrance of a window of gains: it unfolds while what was gained grows in it, the title falls into its place, then all else is there.
 * The answer ends it at once.
 */
export function unfold({ ground, title, glow, contents, standIn, rest }: Unfolding, height: number, titleY: number): () => void {
  const show = (isReal: boolean) => {
    for (const part of rest) part.visible = isReal;
    ground.visible = !isReal;
    if (standIn) standIn.visible = !isReal;
  };
  show(false);
  glow.visible = false;
  Object.assign(ground, { height, anchorOffsetY: height / 2, scaleX: 1, scaleY: 0.18 });
  // it covers the screen at first, so it comes out of nothing
  Object.assign(title, { visible: false, verticalCenter: titleY, scaleX: 6, scaleY: 6, alpha: 0 });
  const rise = () => {
    Object.assign(glow, { visible: true, y: GLOW.from });
    tween(glow).to({ y: GLOW.to }, 100);
  };
  const fall = () => {
    title.visible = true;
    tween(title).to({ scaleX: 0.7, scaleY: 0.7, alpha: 1 }, 100).call(rise).to({ scaleX: 1, scaleY: 1 }, 100)
      .call(end);
  };
  const end = () => {
    for (const part of [ground, title, glow]) stopTweens(part);
    show(true);
    title.visible = false;
    Object.assign(glow, { visible: true, y: GLOW.to });
    Object.assign(contents, { scaleX: 1, scaleY: 1 });
  };
  const follow = () => {
    Object.assign(contents, { scaleX: ground.scaleY, scaleY: ground.scaleY });
  };
  follow();
  tween(ground, { onStep: follow }).to({ scaleY: 1.02 }, 200).to({ scaleY: 0.99 }, 80).to({ scaleY: 1 }, 50).call(fall);
  return end;
}
