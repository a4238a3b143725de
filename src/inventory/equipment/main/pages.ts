import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { EquipBuildTab } from '../EquipConst.ts';
import { EquipPotentialView } from './EquipPotentialView.ts';
import { SmeltFragment } from './SmeltFragment.ts';
import { StarFragment } from './StarFragment.ts';
import { UpgradeFragment } from './UpgradeFragment.ts';

const PAGES: Readonly<Record<number, FragmentClass>> = {
  [EquipBuildTab.upgrade]: UpgradeFragment,
  [EquipBuildTab.star]: StarFragment,
  [EquipBuildTab.smelt]: SmeltFragment,
  [EquipBuildTab.potential]: EquipPotentialView,
};

/** The page of a tab of the equipment screen. */
export const getFragmentCtor = (tab: number): FragmentClass => PAGES[tab];
