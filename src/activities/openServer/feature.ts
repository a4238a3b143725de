import { OpenServerChallConf } from './OpenServerChallengeModel.ts';

export const activities = { 10029: OpenServerChallConf };
export const views = {
  OpenServerChallMainView: () => import('./OpenServerChallMainView.ts'),
  OpenServerChallRankView: () => import('./OpenServerChallRankView.ts'),
  OpenSeverBuffView: () => import('./OpenSeverBuffView.ts'),
};
