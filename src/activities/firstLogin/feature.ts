import { Unbuilt } from '../../ui/Unbuilt.ts';

class FirstLoginAwardModel extends Unbuilt {}

export const stores = {
  firstLoginAward: FirstLoginAwardModel,
};
