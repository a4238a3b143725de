import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { resources } from '../../engine/resources/resources.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

/** Of the thing; the light reaches so much further. */
const SIZE = 160;
const REACH = 44;

/** What a small pop-up is about, large and in warm light. Its middle is that of its group. */
export class LitThing extends Group {
  readonly #thing = Object.assign(new UiImage(), { width: SIZE, height: SIZE, horizontalCenter: 0, verticalCenter: 0 });

  constructor() {
    super();
    Object.assign(this, { width: SIZE, height: SIZE, touchEnabled: false, touchChildren: false });
    for (const source of ['com_img_light_png', 'com_img_rays_png']) {
      const size = SIZE + 2 * REACH;
      const light = { width: size, height: size, horizontalCenter: 0, verticalCenter: 0, blendMode: 'add' as const, alpha: 0.5 };
      this.addChild(Object.assign(new UiImage(source), light));
    }
    this.addChild(this.#thing);
  }

  /** By the key of its icon: what has been photographed large is shown so. */
  show(icon: string | undefined): void {
    const large = `large_${icon}`;
    this.#thing.source = resources.resolve(large) ? large : icon;
  }
}

registerSkinClass('LitThing', LitThing);
