import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class LegionDungeonModel extends Unbuilt {}
/** Answers whether the tower has opened. */
const openLegionDungeon = (): boolean => {
  tellUnbuilt();
  return false;
};
const legionDungeonViewModel = { isRed: false, openLegionDungeon };

export const stores = {
  legionDungeon: LegionDungeonModel,
};
export const offers = {
  legionDungeon: () => legionDungeonViewModel,
};
export const atOpening = {
  20: () => user.legionDungeon,
};
