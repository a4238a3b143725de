import { user } from '../../core/user.ts';
import { GuideConfig } from './GuideConfig.ts';
import { GuideModel } from './GuideModel.ts';
import { GuideViewModel } from './GuideViewModel.ts';
import { GuideView } from './GuideView.ts';

export const stores = { guide: GuideModel };
export const offers = { guide: () => GuideViewModel.getInst(), guideConfig: () => GuideConfig };
export const atLogin = () => [user.guide];
export const views = { GuideView: () => ({ GuideView }) };
