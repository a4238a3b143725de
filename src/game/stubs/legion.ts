import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class LegionModel extends Unbuilt {
  legionContribute = '0';
  /** The player's legion. */
  lvo: object | undefined;
}
export class LegionScienceModel extends Unbuilt {}
export class LegionDungeonModel extends Unbuilt {}
export class LegionSupportModel extends Unbuilt {}
export class LegionWarModel extends Unbuilt {
  update(_seconds: number) {}
}

export const legionViewModel = { openLegionMainView: tellUnbuilt, jumpLegionActivityViewFirst: tellUnbuilt };
export const legionSupportViewModel = { jumpLegionSupportViewFirst: tellUnbuilt };
export const legionScienceViewModel = { updateRemaTime(_ms: number) {}, jumpToView: tellUnbuilt };
export const legionWarViewModel = { isInLeionWarScene: false, jumpToView: tellUnbuilt };
