import { GameUtils } from '../../core/GameUtils.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HeroConfig } from '../HeroConfig.ts';

const COLOURED = 243;
const VALUE_AT = 160;

/** A colour of `TextColor` as markup names it. */
export const markupColour = (isReached: boolean) => ColorUtils.hex2htm(isReached ? TextColor.GREEN : TextColor.WHITE);

export interface HeroPopLabAttrItem extends Skins.HeroPopLabAttrItemSkin {}

/** One talent, and from when on it works. */
export class HeroPopLabAttrItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HeroPopLabAttrItemSkin';
  }

  setLv(text: string): void {
    this.labLv.textFlow = tr2(text);
  }

  setValue(text: string, x = VALUE_AT): void {
    this.labValue.textFlow = tr2(text);
    this.labValue.x = x;
  }
}

/** Lists the talents of a table's cell; those that the hero has reached are green. */
export function addTalents(group: Group, list: string | undefined, reached: number, levelText: number, valueX?: number): void {
  group.removeChildren();
  for (const { k, v } of GameUtils.toPairList(list)) {
    const colour = markupColour(k <= reached);
    const item = new HeroPopLabAttrItem();
    item.setLv(i18n(COLOURED, colour, i18n(levelText, k)));
    item.setValue(i18n(COLOURED, colour, HeroConfig.getHeroTalentConfig(v)?.desc ?? ''), valueX);
    group.addChild(item);
  }
}
