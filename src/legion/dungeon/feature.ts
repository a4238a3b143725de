import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class LegionDungeonModel extends Unbuilt {}

export const stores = {
  legionDungeon: LegionDungeonModel,
};
export const atOpening = {
  20: () => user.legionDungeon,
};
