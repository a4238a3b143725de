import { DayRechargeconf } from './DayRchargeModel.ts';

export const activities = { 10013: DayRechargeconf };
export const views = { DayRchargeView: () => import('./DayRchargeView.ts') };
