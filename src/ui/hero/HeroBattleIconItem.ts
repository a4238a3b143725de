import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import { ItemIconView } from '../icons/ItemIconView.ts';
import { firstFor } from '../lists/ListArrows.ts';
import type { ListBind } from '../lists/ListBind.ts';

const FIGHTS = 'jj_fonts_ycz_png';

export interface HeroStripEntry {
  /** Of the hero: each keeps the place in the strip while that is open. */
  id?: number;
  /** None: a place for one more. */
  hero?: HeroVo | null;
  isSelected: boolean;
  isRed: boolean;
}

/** When it opens, the chosen hero is in sight. */
export function showHeroes(strip: ListBind<HeroBattleIconItem>, heroes: readonly HeroStripEntry[]): void {
  strip.setListData(heroes).startAt(firstFor(heroes.findIndex(({ isSelected }) => isSelected)));
}

export interface HeroBattleIconItem extends Skins.HeroBattleIconItemSkin {}

/** One hero in the strip of a hero screen. */
export class HeroBattleIconItem extends ListRow<HeroStripEntry | undefined> {
  #icon = new ItemIconView();

  constructor() {
    super();
    this.skinName = 'skins.HeroBattleIconItemSkin';
    this.taps = 'tab';
    this.addComponent(Click).trigger = () => this.#tapped();
    this.comHeroGrp.addChild(this.#icon);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { hero, isSelected = false, isRed = false } = this.data ?? {};
    this.comHeroGrp.visible = Boolean(hero);
    this.heroBgImg.visible = this.addHerogrp.visible = !hero;
    this.selImg.visible = isSelected;
    this.imgFight.source = hero && services.hero.getPosByHeroId(hero.id) ? FIGHTS : undefined;
    if (!hero) return;
    const { id, lv, star = 0, quality } = hero;
    this.#icon.data = {
      itemData: ItemConfig.getData(id), isBottom: true, isClick: false, red: isRed, extra: { lv, star, uid: id, quality },
    };
  }

  #tapped() {
    const { hero } = this.data ?? {};
    if (hero) EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id: hero.id });
    else EventMgr.inst.event(GameEvent.HERO_ADD_TAP);
  }
}
