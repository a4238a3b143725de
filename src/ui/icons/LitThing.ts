import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { resources } from '../../engine/resources/resources.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

const SIZE = 168;
/** From the left edge to the middle of a thing that has words beside it. */
const BESIDE = 120;
const GROUND = { left: 0, right: 0, top: 0, bottom: 0, fillColor: 0x1f140b, fillAlpha: 0.55 };
const LINE = { left: 0, right: 0, bottom: 0, height: 2, fillColor: 0xd9a14e, fillAlpha: 0.55 };
/** Both reach beyond the band. */
const LIGHTS = [
  { source: 'com_img_rays_png', width: 1500, height: 1500, alpha: 0.32 },
  { source: 'com_img_light_png', width: 560, height: 420, alpha: 0.5 },
];

/** The head of a small pop-up: what it is about, large and in warm light. */
export class LitThing extends Group {
  readonly #thing = new Group();
  readonly #picture = Object.assign(new UiImage(), { width: SIZE, height: SIZE, horizontalCenter: 0, verticalCenter: 0 });

  constructor() {
    super();
    Object.assign(this, { touchEnabled: false, touchChildren: false });
    const window = Object.assign(new Rect(), GROUND);
    for (const { source, ...look } of LIGHTS) {
      this.#thing.addChild(Object.assign(new UiImage(source), look, { horizontalCenter: 0, verticalCenter: 0, blendMode: 'add' as const }));
    }
    this.#thing.addChild(this.#picture);
    Object.assign(this.#thing, { width: 0, height: 0, horizontalCenter: 0, verticalCenter: 0, mask: window });
    for (const part of [Object.assign(new Rect(), GROUND), window, this.#thing, Object.assign(new Rect(), LINE)]) this.addChild(part);
  }

  /** They stand at its right. */
  set hasWords(has: boolean) {
    Object.assign(this.#thing, has ? { horizontalCenter: undefined, x: BESIDE } : { horizontalCenter: 0 });
  }

  /** One that a skin names. */
  set thing(picture: string) {
    this.show(picture);
  }

  /** By the key of its icon: what has been photographed large is shown so. */
  show(icon: string | undefined): void {
    const large = `large_${icon}`;
    this.#picture.source = resources.resolve(large) ? large : icon;
  }
}

registerSkinClass('LitThing', LitThing);
