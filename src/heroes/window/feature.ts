import type { Routes } from '../../core/Feature.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { services } from '../../core/services.ts';
import { missing, notBuilt, tellUnbuilt } from '../../ui/Unbuilt.ts';

type Formation = Record<string, number>;

/** The hero window. */
const heroViewModel = {
  isRed: false,
  isHeroListRed: false,
  jumpToView: tellUnbuilt,
  openInfoFromItem: tellUnbuilt,
  setCurHeroId(_id: number | undefined) {},
  openActiveFetterView(_before: Map<number, number>, _after: Formation, _hero: number) {},
  openActiveFetterViewByoneKey(_before: Map<number, number>, _after: Formation) {},
};

export const offers = {
  hero: () => heroViewModel,
};
export const views = {
  HeroReplaceMainView: missing,
  HeroReplaceResultView: missing,
  HeroEmbattleView: notBuilt,
  HeroMainView: notBuilt,
};
export const routes: Routes = {
  201: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  202: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  203: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.STAR),
  204: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.BREAK),
  205: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.INFO),
  209: 'HeroEmbattleView',
};
