import type { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CommIcon } from './CommIcon.ts';
import { BATCHED, type LayerName, type PartName } from './iconParts.ts';

const ITEM_WIDTH = 110;
const LAYERS = Object.keys(BATCHED) as LayerName[];

/** A row of icons, drawn part by part so that it takes few drawing steps. */
export class CommIconContainer extends Group {
  itemArray: CommIcon[] = [];
  #layers: Record<LayerName, Group> | undefined;

  static addContainer(parent: Container, fill = true): CommIconContainer {
    const container = Object.assign(new CommIconContainer(), { touchEnabled: false });
    if (fill) Object.assign(container, { width: '100%', height: '100%' });
    return parent.addChild(container);
  }

  size(width: number, height: number): this {
    return Object.assign(this, { width, height });
  }

  push(icons: CommIcon | readonly CommIcon[]): this {
    this.itemArray.push(...[icons].flat());
    return this;
  }

  combineDrawCall(itemWidth = ITEM_WIDTH, gap = 0, start = 0): void {
    const layers = (this.#layers ??= newLayers());
    for (const [place, icon] of this.itemArray.entries()) {
      const x = Math.round(place * (itemWidth + gap) + start) + icon.x;
      icon.createComponentByName('frameVFX');
      for (const name of LAYERS) for (const part of BATCHED[name]) borrow(icon, part, layers[name], x, icon.y);
      for (const { display, orginCoord, frameName } of icon.extraWidget) {
        layers[frameName].addChild(Object.assign(display, { x: orginCoord.x + x, y: orginCoord.y + icon.y }));
      }
    }
    for (const [index, name] of LAYERS.entries()) this.addChildAt(layers[name], index);
    this.#fitLevels();
  }

  /** Gives the icons back. */
  clear(): void {
    for (const icon of this.itemArray) CommIcon.release(icon);
    this.itemArray = [];
    for (const name of LAYERS) this.#layers?.[name].removeChildren();
    this.removeChildren();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#fitLevels();
  }

  #fitLevels() {
    for (const icon of this.itemArray) icon.fitLevel();
  }
}

function newLayers() {
  const layer = () => Object.assign(new Group(), { touchEnabled: false });
  return Object.fromEntries(LAYERS.map((name) => [name, layer()])) as Record<LayerName, Group>;
}

function borrow(icon: CommIcon, name: PartName, layer: Group, x: number, y: number) {
  const part = icon[name];
  if (!part || (name === 'sec' && !icon.sectionEnable())) return;
  const place = icon.placeOf(name);
  layer.addChild(Object.assign(part, { x: place.x + x, y: place.y + y }));
}

registerSkinClass('CommIconContainer', CommIconContainer);
