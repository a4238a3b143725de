import { ItemConfig } from '../core/items/ItemConfig.ts';
import { ListRow } from '../engine/components/ListRow.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ItemIconView } from '../ui/icons/ItemIconView.ts';
import { HeroConfig } from './HeroConfig.ts';
import type { HeroVo } from './HeroVo.ts';

export interface HeroChoice {
  hero: HeroVo;
  isSelected: boolean;
  isRed?: boolean;
}

export interface HeroChoiceItem extends Skins.MasteryHeroItemSkin {}

/** A hero in the strip of a screen: a tap chooses him. */
export abstract class HeroChoiceItem extends ListRow<HeroChoice> {
  readonly #icon = new ItemIconView();

  constructor(skin: string) {
    super();
    this.skinName = skin;
    this.grpIcon.addChild(this.#icon);
    this.taps = 'tab';
    this.addComponent(Click).trigger = () => this.choose(this.data.hero);
  }

  protected abstract choose(hero: HeroVo): void;

  protected override dataChanged(): void {
    const { hero: { id, lv, star, quality }, isSelected, isRed } = this.data;
    const { country } = HeroConfig.getHeroBaseConfig(id);
    this.#icon.data = {
      itemData: ItemConfig.getData(id), isBottom: true, isClick: false, red: isRed, extra: { lv, star, country, quality, uid: id },
    };
    this.imgSelect.visible = isSelected;
  }
}
