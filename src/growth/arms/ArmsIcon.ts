import type { ItemRow } from '../../core/items/Item.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import type { ArmsRow } from './ArmsConfig.ts';

const PLACES = 5;
const STAR_SCALE = 0.75;

interface Owner {
  /** Without it only the stars show. */
  iconGrp?: Group;
  starGrp: Group;
}

/** An arm's picture and its stars, held while whoever shows them is there. */
export class ArmsIcon {
  #icon: CommIcon | undefined;
  readonly #stars = new HeroStarItemRenderer();

  constructor(private readonly owner: Owner, private readonly scale = 1) {}

  show(row: ArmsRow, stars: number, more: CommIconData = {}): void {
    const { iconGrp, starGrp } = this.owner;
    if (iconGrp) this.#icon ??= iconGrp.addChild(Object.assign(CommIcon.create(), { scaleX: this.scale, scaleY: this.scale }));
    this.#icon?.updatData({ itemData: row as ItemRow, isClick: false, ...more });
    if (!this.#stars.parent) starGrp.addChild(this.#stars);
    this.#stars.updateStar(stars, PLACES, STAR_SCALE, new HorizontalLayout({ gap: 0 }));
  }

  clear(): void {
    CommIcon.release(this.#icon);
    this.#icon = undefined;
    this.#stars.removeSelf();
  }
}
