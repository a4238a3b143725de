import { Component } from '../engine/components/Component.ts';
import { Rect } from '../engine/components/Rect.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { registerSkinClass } from '../engine/skins/theme.ts';

/** A piece of the fort's land, for a building that a window shows. */
export class FortPlot extends Component {
  zoom = 1.3;
  /** From the building's foot down to the lower edge. */
  foot = 36;
  #at = '648,966';
  #land: UiImage | undefined;

  /** The place on the land where it stands. */
  get at(): string {
    return this.#at;
  }

  set at(place: string) {
    this.#at = place;
    this.#arrange();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { zoom, width, height } = this;
    this.touchEnabled = this.touchChildren = false;
    this.#land = this.addChild(Object.assign(new UiImage('ys_bg_ground_jpg'), { scaleX: zoom, scaleY: zoom }));
    this.#land.mask = this.addChild(Object.assign(new Rect(), { width, height }));
    this.#arrange();
  }

  #arrange() {
    const { zoom, width, height, foot } = this;
    const [x, y] = this.#at.split(',').map(Number);
    if (this.#land) Object.assign(this.#land, { x: width / 2 - x * zoom, y: height - foot - y * zoom });
  }
}

registerSkinClass('FortPlot', FortPlot);
