import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { HeroModuleTab } from './HeroModuleConst.ts';
import { HeroModuleView } from './HeroModuleView.ts';
import { ModuleBagView } from './ModuleBagView.ts';
import { ModuleBreakView } from './ModuleBreakView.ts';
import { ModuleImpartView } from './ModuleImpartView.ts';
import { ModuleResolveView } from './ModuleResolveView.ts';
import { ModuleStudyView } from './ModuleStudyView.ts';

const { RESEARCH, MODULE, BAG, BREAK, IMPART, RESOLVE } = HeroModuleTab;

export const FRAGMENTS: Readonly<Record<number, FragmentClass>> = {
  [RESEARCH]: ModuleStudyView, [MODULE]: HeroModuleView, [BAG]: ModuleBagView, [BREAK]: ModuleBreakView,
  [IMPART]: ModuleImpartView, [RESOLVE]: ModuleResolveView,
};
