import { Component } from '../engine/components/Component.ts';
import { Rect } from '../engine/components/Rect.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { registerSkinClass } from '../engine/skins/theme.ts';

/** From the place down to the lower edge. */
const BELOW = 36;

/** A piece of the fort's land, for a building that a window shows: `at` is the place on the land where it stands. */
export class FortPlot extends Component {
  at = '648,966';
  zoom = 1.3;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { at, zoom, width, height } = this;
    const [x, y] = at.split(',').map(Number);
    const land = this.addChild(new UiImage('ys_bg_ground_jpg'));
    Object.assign(land, { scaleX: zoom, scaleY: zoom, x: width / 2 - x * zoom, y: height - BELOW - y * zoom });
    land.mask = this.addChild(Object.assign(new Rect(), { width, height }));
    this.touchEnabled = this.touchChildren = false;
  }
}

registerSkinClass('FortPlot', FortPlot);
