/*
 * Shows a star count in a fixed number of places by layering kinds of stars. `updateStar` first
 * brings the group to the right number of images, then gives each its picture from what `starsOf`
 * works out.
 */
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { Layout } from '../../engine/layout/Layout.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CommonUtils } from '../popups/CommonUtils.ts';

const EMPTY = 'zr_img_xxxa_png';

export interface HeroStarItemRenderer extends Skins.HeroStarItemRendererSkin {}

/** A row of stars with few places: once all are full, a better kind of star takes their places one by one. */
export class HeroStarItemRenderer extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HeroStarItemRendererSkin';
  }

  updateStar(count: number, places: number, scale = 1, layout?: Layout): void {
    const group = this.grpStar;
    if (layout) group.layout = layout;
    // Later children move down after each removal, so the same index serves until the surplus is
    // gone.
    while (group.numChildren > places) group.getChildAt(places)!.removeSelf();
    while (group.numChildren < places) group.addChild(new UiImage());
    const { full, base, reached } = starsOf(count, places);
    group.children.forEach((star, place) => {
      Object.assign(star, { source: place < reached ? full : base, scaleX: scale, scaleY: scale });
    });
  }
}

function starsOf(count: number, places: number) {
  const { StarSource } = CommonUtils;
  // With 7 stars in 5 places the tier is 1: two places show kind 1 and three show kind 0. A count
  // of 10 fills all five with kind 1, and 0 gives tier -1, which leaves `EMPTY` everywhere.
  const tier = Math.ceil(count / places) - 1;
  return {
    full: StarSource[tier] ?? StarSource[tier - 1],
    base: StarSource[tier - 1] ?? EMPTY,
    reached: count <= places ? count : count - places * tier,
  };
}

registerSkinClass('HeroStarItemRenderer', HeroStarItemRenderer);
