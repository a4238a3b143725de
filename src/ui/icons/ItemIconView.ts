import type { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { UIUtils } from '../UIUtils.ts';
import { CommIcon } from './CommIcon.ts';
import type { CommIconData } from './CommIconData.ts';
import { getIconGenerator } from './iconGenerators.ts';

/** Renderer skin of rows that draw themselves. */
export const ITEM_RENDERER_SKIN = 'skins.ItemRendererSkin';

/** A row of a list that shows one item, whatever its kind. */
export class ItemIconView extends ListRow<CommIconData | undefined> {
  generator: ReturnType<typeof getIconGenerator> | undefined;
  comp: (Component & { data?: any }) | undefined;

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    if (!data.itemData) {
      console.trace('不存在道具配置');
      this.#drop();
      return;
    }
    this.#useGenerator(getIconGenerator(data.itemData.type));
    const icon = this.comp!;
    this.scaleX = this.scaleY = data.scale ?? 1;
    Object.assign(icon, { data, scaleX: 1, scaleY: 1 });
    UIUtils.setGrayFilter(icon, data.gray === true);
    if (icon instanceof CommIcon) icon.updatData(data);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#drop();
  }

  #useGenerator(generator: ReturnType<typeof getIconGenerator>) {
    if (this.generator !== generator) this.#drop();
    this.generator = generator;
    if (this.comp) return;
    this.comp = generator.create();
    this.comp.horizontalCenter = 0;
    this.addChild(this.comp);
  }

  #drop() {
    if (this.comp) this.generator?.destroy(this.comp);
    this.comp = this.generator = undefined;
  }
}

registerSkinClass('ItemIconView', ItemIconView);
