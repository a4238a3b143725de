import { ConsumeRequiteConf } from './ConsumeRequiteModel.ts';
import { CumulativeBenefitsConf } from './CumulativeBenefitsModel.ts';

export const activities = { 10031: ConsumeRequiteConf, 10063: CumulativeBenefitsConf };
export const views = {
  ConsumeRequiteView: () => import('./ConsumeRequiteView.ts'),
  CumulativeBenefitsView: () => import('./CumulativeBenefitsView.ts'),
};
