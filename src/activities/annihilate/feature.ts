import { AnnihilateDysmorConf } from './AnnihilateDysmorModel.ts';

export const activities = { 10021: AnnihilateDysmorConf };
export const views = {
  AnnihilateDysmorMainView: () => import('./AnnihilateDysmorMainView.ts'),
  AnnihilateDysmorRankAwardView: () => import('./AnnihilateDysmorRankAwardView.ts'),
};
