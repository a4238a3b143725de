/*
 * Maps the tab numbers of the hero screen to the fragment classes that draw them.
 */
import { HeroViewTab } from '../../../core/kinds/heroKinds.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { HeroBreakView } from './HeroBreakView.ts';
import { HeroDegreeView } from './HeroDegreeView.ts';
import { HeroInfoView } from './HeroInfoView.ts';
import { HeroUpGradeView } from './HeroUpGradeView.ts';
import { HeroUpStarView } from './HeroUpStarView.ts';

const { GRADE, STAR, BREAK, DEGREE, INFO } = HeroViewTab;

/**
 * A new tab needs its entry here, since a number without one yields undefined from
 * getHeroFragmentCtor.
 */
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [GRADE]: HeroUpGradeView, [STAR]: HeroUpStarView, [BREAK]: HeroBreakView, [DEGREE]: HeroDegreeView, [INFO]: HeroInfoView,
};

/** The pages of the hero screen; their code loads with it. */
export const getHeroFragmentCtor = (page: number): FragmentClass => PAGES[page];
