import { AnnihilateDayTaskView } from './AnnihilateDayTaskView.ts';
import { AnnihilateDysmorView } from './AnnihilateDysmorView.ts';
import { AnnihilateTab } from './AnnihilateDysmorViewModel.ts';
import { AnnihilateRankView } from './AnnihilateRankView.ts';
import { AnnihilateSupportView } from './AnnihilateSupportView.ts';

const PAGES = {
  [AnnihilateTab.shoot]: AnnihilateDysmorView,
  [AnnihilateTab.tasks]: AnnihilateDayTaskView,
  [AnnihilateTab.supply]: AnnihilateSupportView,
  [AnnihilateTab.ranking]: AnnihilateRankView,
};

export const getFragmentCtor = (tab: (typeof AnnihilateTab)[keyof typeof AnnihilateTab]) => PAGES[tab];
