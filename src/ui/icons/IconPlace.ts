import { Group } from '../../engine/components/Group.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CommIcon } from './CommIcon.ts';
import type { CommIconData } from './CommIconData.ts';

/** Where a skin shows an item: `place.show({ itemData })`. Its icon is taken from the pool, and back there while the place is off the stage. */
export class IconPlace extends Group {
  iconScale = 1;
  #icon: CommIcon | undefined;
  #data: CommIconData | undefined;

  show(data: CommIconData): void {
    this.#data = data;
    this.#icon ??= this.addChild(CommIcon.create());
    Object.assign(this.#icon, { scaleX: this.iconScale, scaleY: this.iconScale }).updatData(data);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (this.#data && !this.#icon) this.show(this.#data);
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}

registerSkinClass('IconPlace', IconPlace);
