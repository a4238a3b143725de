import { FirstLoginAwardModel } from './FirstLoginAwardModel.ts';

export const stores = { firstLoginAward: FirstLoginAwardModel };
