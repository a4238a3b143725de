import { DragonBoatGameConf } from './DragonBoatGameModel.ts';

export const activities = { 10059: DragonBoatGameConf };
export const views = {
  DragonBoatEndGameView: () => import('./DragonBoatEndGameView.ts'),
  DragonBoatGameMainView: () => import('./DragonBoatGameMainView.ts'),
  RewardLookView: () => import('./RewardLookView.ts'),
};
