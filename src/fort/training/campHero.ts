/*
 * Builds the icon data of a hero's card, which can't be tapped; a hero the player doesn't own gets
 * an undefined star instead of failing.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';

const NAME = 22;

/** A hero's card in the training camp. */
export const campHero = (id: number, scale: number): CommIconData => ({
  itemData: ItemConfig.getData(id), isClick: false, scale, textSize: NAME,
  extra: { star: user.hero.getHero(id)?.star, country: HeroConfig.getHeroBaseConfig(id).country },
});
