import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class MonopolyModel extends Unbuilt {}

export const stores = {
  monopoly: MonopolyModel,
};
export const atOpening = {
  58: () => user.monopoly,
};
