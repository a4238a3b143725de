import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { Label } from '../../engine/text/Label.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';

const Text = { level: 1418 } as const;
const LINES = { size: 20, lineSpacing: 10, textAlign: 'center' } as const;

export interface ModuleNeed {
  colour: number;
  cost: KeyValue;
  /** The level that a module needs. */
  level?: number;
}

export interface ModuleNeeds extends Skins.ModuleNeedsSkin {}

/** What a page will ask for, while no module is chosen. */
export class ModuleNeeds extends Component {
  readonly #icon = CommIcon.create();

  constructor(private readonly about: number, private readonly needs: readonly ModuleNeed[]) {
    super();
    this.skinName = 'skins.ModuleNeedsSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labAbout.text = i18n(this.about);
    this.grpIcon.addChild(this.#icon);
    this.#icon.updatData({ itemData: ItemConfig.getData(this.needs[0].cost.k)!, isBottom: false });
    const names = HeroModuleConfig.getScreencolorKv();
    for (const { colour, cost, level } of this.needs) {
      const lines = [ColorUtils.getColorTxtByQuality(i18n(names.get(colour)!), colour), ...(level ? [i18n(Text.level, level)] : []), `×${cost.v}`];
      this.grpColours.addChild(Object.assign(new Label(), LINES, { width: this.grpColours.width / this.needs.length, textFlow: tr2(lines.join('\n')) }));
    }
  }

  /** Once, when its page goes. */
  release(): void {
    CommIcon.release(this.#icon);
  }
}
