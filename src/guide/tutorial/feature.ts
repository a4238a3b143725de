import { GuideConfig } from './GuideConfig.ts';
import { GuideModel } from './GuideModel.ts';
import { GuideViewModel } from './GuideViewModel.ts';

export const stores = { guide: GuideModel };
export const offers = { guide: () => GuideViewModel.getInst(), guideConfig: () => GuideConfig };
export const views = { GuideView: () => import('./GuideView.ts') };
