import { MembershipCardViewModel } from './MembershipCardViewModel.ts';
import { MenbershipCardConf } from './MembershipCardModel.ts';
import { MonthCardConf } from './MonthCardModel.ts';
import { MonthCardViewModel } from './MonthCardViewModel.ts';

export const offers = {
  membershipCard: () => MembershipCardViewModel.getInst(),
  monthCard: () => MonthCardViewModel.getInst(),
};
export const views = {
  MonthCardView: () => import('./MonthCardView.ts'),
  MembershipCardView: () => import('./MembershipCardView.ts'),
};
export const activities = { 10009: MonthCardConf, 10010: MenbershipCardConf };
